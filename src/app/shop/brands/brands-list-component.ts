import { ChangeDetectionStrategy, Component, computed, inject, type OnDestroy } from '@angular/core';
import { Router } from '@angular/router';
import type { ViewWillEnter } from '@ionic/angular';
import { ImageService } from '../../core/images';
import { ModalCtrlService } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { VarTextPipe } from '../../core/texts';
import { CartStore } from '../../order/params';
import { OrderService } from '../../order/set-up';
import { ShopSettingsStore } from '../../order/settings';
import { EmptyNoteComponent } from '../../ui/empty-note';
import { PageComponent } from '../../ui/page';
import { CardPictureComponent } from '../product-card/card-picture-component';

const LOGO = { width: 100, height: 100, coefficient: 2 };

/** Where a shop has several brands, the buyer picks one to see its catalogue. */
@Component({
  selector: 'app-brands-list',
  imports: [CardPictureComponent, EmptyNoteComponent, PageComponent, VarTextPipe],
  template: `
    <app-page menu="brands" messages [title]="'brands-list.header.title' | var_text" [backAction]="goBack">
      <div class="grid">
        @for (brand of list(); track brand.id) {
          <button type="button" (click)="onBrandClick(brand.id)">
            <app-card-picture aria-hidden="true" [pictures]="brand.logo ? [brand.logo] : []" />
            <b class="two">{{ brand.name }}</b>
          </button>
        }
      </div>
      @if (!list().length) {
        <app-empty-note icon="app-icon-addresses">В вашем городе меню пока нет</app-empty-note>
        @if (shop.cities.length) {
          <button type="button" class="button main" (click)="chooseCity()">
            {{ 'modal.citiesList.title' | var_text }}
          </button>
        }
      }
    </app-page>
  `,
  styles: `
    .grid {
      display: grid;
      grid-template-columns: 1fr 1fr;
      align-items: start;
      gap: var(--s6) var(--s3);
    }
    .main {
      margin-top: var(--s4);
    }
    button app-card-picture {
      height: auto;
    }
    b {
      margin: var(--s2) var(--s1) 0;
      text-align: start;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BrandsListComponent implements ViewWillEnter, OnDestroy {
  private readonly cartStore = inject(CartStore);
  private readonly images = inject(ImageService);
  private readonly nav = inject(NavService);
  private readonly order = inject(OrderService);
  private readonly router = inject(Router);
  protected readonly shop = inject(ShopSettingsStore);

  protected readonly list = computed(() =>
    this.cartStore.brands.map(({ id, name, img }) => ({
      id,
      name,
      logo: this.images.resizeCover({ ...LOGO, url: img }),
    })),
  );
  private isChoosing = false;

  constructor() {
    void inject(ModalCtrlService).closeModal('isActionAndCloseModals');
  }

  ionViewWillEnter(): void {
    const { brands } = this.cartStore;
    if (brands.length === 1) void this.onBrandClick(brands[0].id);
  }

  /** A guest who leaves the shop leaves the brand. A catalogue that lay below takes this page away as it opens again. */
  ngOnDestroy(): void {
    const isInShop = this.router.url.startsWith('/shop/');
    if (!isInShop && this.order.isCartEmpty()) this.cartStore.setBrandId(null);
  }

  protected chooseCity(): void {
    void this.nav.openModal('CitiesListPage', { cssClass: 'large-height' });
  }

  protected readonly goBack = () => void this.nav.main();

  protected async onBrandClick(brandId: string): Promise<void> {
    if (this.isChoosing) return;
    this.isChoosing = true;
    try {
      if (!(await this.order.takeBrand(brandId))) return;
      await this.nav.shopCategoryList();
    } finally {
      this.isChoosing = false;
    }
  }
}
