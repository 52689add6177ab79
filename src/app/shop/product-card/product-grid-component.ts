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
        @if ($index < firstLines() || reached().has($index)) {
          <div class="cards">
            @for (row of line; track row.product.id) {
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
  protected readonly reached = signal<ReadonlySet<number>>(new Set());

  constructor() {
    afterRenderEffect((onCleanup) => {
      if (this.lines().length <= this.firstLines()) return;
      const watching = this.watchLines();
      onCleanup(() => void watching.then((observer) => observer.disconnect()));
    });
  }

  /** In px, with the gap under it; 0 while nothing is shown. */
  get lineHeight(): number {
    return this.host.getBoundingClientRect().height / this.lines().length || 0;
  }

  private async watchLines(): Promise<IntersectionObserver> {
    const root = await this.host.closest('ion-content')?.getScrollElement();
    const lines = [...this.host.children];
    const observer = new IntersectionObserver(
      (entries) => {
        const near = entries.filter((entry) => entry.isIntersecting).map(({ target }) => target);
        if (!near.length) return;
        near.forEach((line) => observer.unobserve(line));
        this.reached.update((reached) => new Set([...reached, ...near.map((line) => lines.indexOf(line))]));
      },
      { root, rootMargin: AHEAD },
    );
    lines.forEach((line) => observer.observe(line));
    return observer;
  }
}
