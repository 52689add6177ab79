import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  signal,
} from '@angular/core';
import { rowsOfTwo } from '../../ui/lists';
import type { ProductRow, ViewType } from '../catalogue/product-row';
import { ShopProductComponent } from './shop-product-component';

/** As many lines as fill a tall phone. */
const FIRST_LINES = { column: 3, row: 5 };
/** A line gets its cards this far ahead of the screen, so that its pictures are there when it comes in. */
const AHEAD = '150% 0px';

export const linesOf = (rows: readonly ProductRow[], viewType: ViewType): ProductRow[][] =>
  viewType === 'column' ? rowsOfTwo(rows) : rows.map((row) => [row]);

/**
 * Product cards, two or one in a line. All lines are equally high, so each can keep its place empty until the guest
 * scrolls near it: a menu of hundreds of products opens as fast as one of six.
 */
@Component({
  selector: 'app-product-grid',
  imports: [ShopProductComponent],
  template: `
    @for (line of lines(); track $index) {
      <div class="line">
        @if ($index < firstLines() ? line.length : drawn().get($index); as count) {
          <div class="cards">
            @for (row of line.slice(0, count); track row.product.id) {
              <app-shop-product
                [productRow]="row"
                [viewType]="viewType()"
                [fromSlider]="fromSlider()"
                [isSearchFocus]="isSearchFocus()"
              />
            }
          </div>
        }
      </div>
    }
  `,
  styleUrl: './product-grid-component.css',
  host: { '[class.rows]': 'viewType() === "row"' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductGridComponent {
  /** Each group of products begins a new line. */
  readonly groups = input.required<readonly (readonly ProductRow[])[]>();
  readonly viewType = input.required<ViewType>();
  readonly fromSlider = input(false);
  readonly isSearchFocus = input(false);

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly lines = computed(() => this.groups().flatMap((rows) => linesOf(rows, this.viewType())));
  protected readonly firstLines = computed(() => FIRST_LINES[this.viewType()]);
  /** How many cards a line has got, by its index. */
  protected readonly drawn = signal<ReadonlyMap<number, number>>(new Map());

  constructor() {
    afterRenderEffect((onCleanup) => {
      if (this.lines().length <= this.firstLines()) return;
      const watching = this.watchLines();
      onCleanup(() => void watching.then((stop) => stop()));
    });
  }

  /** In px, with the gap under it; 0 while nothing is shown. */
  get lineHeight(): number {
    return this.host.getBoundingClientRect().height / this.lines().length || 0;
  }

  /** A line in sight is filled at once; those ahead get a card every other frame, so that no frame is lost to them. */
  private async watchLines(): Promise<() => void> {
    const root = await this.host.closest('ion-content')?.getScrollElement();
    const lines = [...this.host.children];
    const ahead = new Set<number>();
    let frame = 0;

    const drawNext = () => {
      frame = 0;
      const index = [...ahead].find((index) => this.lacksCards(index));
      if (index === undefined) return;
      this.draw(index, (this.drawn().get(index) ?? 0) + 1);
      frame = requestAnimationFrame(() => (frame = requestAnimationFrame(drawNext)));
    };
    const inSight = new IntersectionObserver(
      (entries) => {
        for (const { target, isIntersecting } of entries) {
          const index = lines.indexOf(target);
          if (isIntersecting && this.lacksCards(index)) this.draw(index, Infinity);
        }
      },
      { root },
    );
    const near = new IntersectionObserver(
      (entries) => {
        for (const { target, isIntersecting } of entries) {
          ahead[isIntersecting ? 'add' : 'delete'](lines.indexOf(target));
          inSight[isIntersecting ? 'observe' : 'unobserve'](target);
        }
        frame ||= requestAnimationFrame(drawNext);
      },
      { root, rootMargin: AHEAD },
    );
    lines.slice(this.firstLines()).forEach((line) => near.observe(line));
    return () => {
      near.disconnect();
      inSight.disconnect();
      cancelAnimationFrame(frame);
    };
  }

  private lacksCards(index: number): boolean {
    return (this.drawn().get(index) ?? 0) < (this.lines().at(index)?.length ?? 0);
  }

  private draw(index: number, cards: number): void {
    this.drawn.update((drawn) => new Map(drawn).set(index, cards));
  }
}
