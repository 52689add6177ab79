import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  type OnInit,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { MenuTerms } from '../../core/menus';
import { Latest } from '../../core/start';
import { CatalogSkeletonComponent } from '../../ui/catalog-skeletons';
import { ErrorPageComponent } from '../../ui/error-page';
import { PageComponent } from '../../ui/page';
import { ProductListStateService } from '../catalogue/product-list-state-service';
import type { ProductRow, ViewType } from '../catalogue/product-row';
import type { ShopCategory } from '../catalogue/shop-category';
import { linesOf, ProductGridComponent } from '../product-card/product-grid-component';
import { categoryAt, topOfCategory } from './slider-positions';

const BOTTOM_PX = 10;

/** The whole menu on the page that it stands in, under chips that follow the page's scrolling and scroll it. */
@Component({
  selector: 'app-category-slider',
  imports: [CatalogSkeletonComponent, ErrorPageComponent, ProductGridComponent],
  template: `
    @if (loading()) {
      <app-catalog-skeleton [isSlider]="true" [viewType]="viewType()" />
    } @else if (hasFailed()) {
      <app-error-page (repeatEvent)="open()" />
    } @else {
      <nav #strip class="chips" aria-label="Категории">
        @for (category of shown(); track category.id) {
          @let isActive = $index === activeSlide();
          <button
            type="button"
            class="chip"
            [class.on]="isActive"
            [attr.aria-current]="isActive || null"
            (click)="categoryClick($index)"
          >
            {{ category.name }}
          </button>
        }
      </nav>
      <app-product-grid [groups]="groups()" [viewType]="viewType()" [fromSlider]="true" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    /* it covers the page's own padding, so that the products begin exactly under it */
    .chips {
      position: sticky;
      z-index: 2;
      top: calc(-1 * var(--s3));
      margin: calc(-1 * var(--s3)) calc(-1 * var(--gutter)) 0;
      padding: var(--s3) var(--gutter);
      background: linear-gradient(to top, transparent, var(--page) var(--s2));
    }
    @media (prefers-reduced-motion: no-preference) {
      .chips {
        scroll-behavior: smooth;
      }
    }
  `,
  providers: [ProductListStateService],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CategorySliderComponent implements OnInit {
  readonly categories = input.required<readonly ShopCategory[]>();
  readonly viewType = input.required<ViewType>();
  /** The category at which the menu opens, or to which it is sent later. */
  readonly scrollToCategoryId = input<string | null>(null);

  private readonly destroyRef = inject(DestroyRef);
  private readonly page = inject(PageComponent);
  private readonly state = inject(ProductListStateService);
  private readonly latest = new Latest();
  private readonly grid = viewChild(ProductGridComponent);
  private readonly strip = viewChild<ElementRef<HTMLElement>>('strip');

  protected readonly activeSlide = signal(0);
  /** There is nothing to keep in sight. */
  protected readonly hasFailed = signal(false);
  /** A category shows once its products are there; null until the first ones are. */
  protected readonly shown = signal<(ShopCategory & { products: ProductRow[] })[] | null>(null);
  protected readonly loading = computed(() => !this.shown() && !this.hasFailed());
  protected readonly groups = computed(() => this.shown()?.map(({ products }) => products) ?? []);
  private readonly lineCounts = computed(() =>
    this.groups().map((rows) => linesOf(rows, this.viewType()).length),
  );
  private readonly terms = inject(MenuTerms);
  private shownFor?: string;
  private scroller?: HTMLElement;
  /** A tapped chip scrolls the page; that scroll must not move the mark to another chip. */
  private isScrolledByAction = false;

  constructor() {
    const scrolls = this.page.scrolled.subscribe((top) => this.reactOnScrolling(top));
    this.destroyRef.onDestroy(() => scrolls.unsubscribe());
    afterRenderEffect(() => {
      const categoryId = this.scrollToCategoryId();
      if (!this.loading()) untracked(() => this.scrollToCategory(categoryId));
    });
  }

  ngOnInit(): void {
    void this.open();
  }

  /** Loads the products of all these categories. If one can't be had, it answers false and keeps what is shown. */
  async uploadAll(categories: readonly ShopCategory[], isForceCache: boolean): Promise<boolean> {
    const isLatest = this.latest.begin();
    const { destroyRef } = this;
    const load = async (category: ShopCategory) => ({
      ...category,
      products: await this.state.fetchSliderProductList({
        categoryId: category.id,
        isForceCache,
        destroyRef,
      }),
    });
    try {
      const shown = await Promise.all(categories.map(load));
      if (!isLatest()) return true;
      this.shown.set(shown);
      this.shownFor = this.terms.now;
      this.hasFailed.set(false);
      return true;
    } catch (failure) {
      console.warn(failure);
      if (!isLatest()) return true;
      if (!this.shown()) this.hasFailed.set(true);
      else if (isForceCache || this.shownFor !== this.terms.now) void this.state.showError(failure);
      return false;
    }
  }

  scrollToCategory(categoryId: string | null): void {
    const index = this.shown()?.findIndex(({ id }) => id === categoryId) ?? -1;
    if (index >= 0) this.categoryClick(index);
  }

  protected categoryClick(index: number): void {
    this.markChip(index);
    if (!this.scroller) return;
    const before = this.scroller.scrollTop;
    this.scroller.scrollTop = Math.ceil(topOfCategory(this.heights(), index));
    this.isScrolledByAction = this.scroller.scrollTop !== before;
  }

  protected async open(): Promise<void> {
    this.hasFailed.set(false);
    this.scroller = await this.page.content().getScrollElement();
    await this.uploadAll(this.categories(), false);
  }

  private reactOnScrolling(top: number): void {
    if (this.isScrolledByAction || !this.scroller) {
      this.isScrolledByAction = false;
      return;
    }
    const { scrollHeight, clientHeight } = this.scroller;
    const index = categoryAt(this.heights(), top, top > scrollHeight - clientHeight - BOTTOM_PX);
    if (index !== undefined && index !== this.activeSlide()) this.markChip(index);
  }

  /** Measured each time: the phone may have been turned. */
  private heights(): number[] {
    const lineHeight = this.grid()?.lineHeight ?? 0;
    return this.lineCounts().map((lines) => lines * lineHeight);
  }

  private markChip(index: number): void {
    this.activeSlide.set(index);
    const strip = this.strip()?.nativeElement;
    const chip = strip?.children[index] as HTMLElement | undefined;
    if (strip && chip) strip.scrollLeft = chip.offsetLeft - (strip.clientWidth - chip.offsetWidth) / 2;
  }
}
