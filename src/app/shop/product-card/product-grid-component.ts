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
const SCREEN_LINES = { column: 3, row: 5 };
/** How many screens above and below get their cards: at rest enough for a few flicks, which then have nothing to draw. */
const SCREENS_AHEAD = { moving: 1, resting: 5 };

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
        @if (cardsIn($index); as count) {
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
  /** How many cards a line has got, by its index. */
  private readonly drawn = signal<ReadonlyMap<number, number>>(new Map());

  constructor() {
    afterRenderEffect((onCleanup) => {
      if (!this.lines().length) return;
      const watching = this.watchLines();
      onCleanup(() => void watching.then((stop) => stop()));
    });
  }

  /** In px, with the gap under it; 0 while nothing is shown. */
  get lineHeight(): number {
    return this.host.getBoundingClientRect().height / this.lines().length || 0;
  }

  protected cardsIn(index: number): number {
    return index < SCREEN_LINES[this.viewType()] ? Infinity : (this.drawn().get(index) ?? 0);
  }

  /** A line in sight is filled at once; all else is drawn piece by piece in every other frame, so that none is lost. */
  private async watchLines(): Promise<() => void> {
    const root = await this.host.closest('ion-content')?.getScrollElement();
    const lines = [...this.host.querySelectorAll('.line')];
    const inSight = new Set<number>();
    let frame = 0;
    let lastTop: number | undefined;

    const step = () => {
      const isMoving = root?.scrollTop !== lastTop;
      lastTop = root?.scrollTop;
      const hasDrawn =
        this.drawCardNear(inSight, SCREENS_AHEAD.moving) ||
        (!isMoving && this.drawCardNear(inSight, SCREENS_AHEAD.resting));
      frame = hasDrawn || isMoving ? requestAnimationFrame(() => (frame = requestAnimationFrame(step))) : 0;
    };
    const observer = new IntersectionObserver(
      (entries) => {
        for (const { target, isIntersecting } of entries) {
          const index = lines.indexOf(target);
          inSight[isIntersecting ? 'add' : 'delete'](index);
          if (isIntersecting && this.lacksCards(index)) this.draw(index, Infinity);
        }
        frame ||= requestAnimationFrame(step);
      },
      { root },
    );
    lines.forEach((line) => observer.observe(line));
    return () => {
      observer.disconnect();
      cancelAnimationFrame(frame);
    };
  }

  /** Gives a card to the nearest line that lacks one; false when there is none within so many screens. */
  private drawCardNear(inSight: ReadonlySet<number>, screens: number): boolean {
    if (!inSight.size) return false;
    const [first, last] = [Math.min(...inSight), Math.max(...inSight)];
    for (let distance = 1; distance <= screens * SCREEN_LINES[this.viewType()]; distance++) {
      const index = [last + distance, first - distance].find((index) => this.lacksCards(index));
      if (index === undefined) continue;
      this.draw(index, this.cardsIn(index) + 1);
      return true;
    }
    return false;
  }

  private lacksCards(index: number): boolean {
    return index >= 0 && this.cardsIn(index) < (this.lines().at(index)?.length ?? 0);
  }

  private draw(index: number, cards: number): void {
    this.drawn.update((drawn) => new Map(drawn).set(index, cards));
  }
}
