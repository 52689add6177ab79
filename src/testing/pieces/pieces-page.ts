import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '../../app/core/kit';
import { ModalCtrlService, type SheetHeight } from '../../app/core/modals';
import { AuthService } from '../../app/core/identity';
import type { MenuItem } from '../../app/core/server';
import { UnreadMessagesStateService } from '../../app/core/store';
import { VariablesStateService } from '../../app/core/texts';
import { NavigationStateService } from '../../app/shell/menus';
import { ButtonsToggleComponent } from '../../app/ui/buttons-toggle';
import { CatalogSkeletonComponent, ProductSkeletonComponent } from '../../app/ui/catalog-skeletons';
import { DropdownCityComponent } from '../../app/ui/city-dropdown';
import { DateFieldComponent } from '../../app/ui/date-field';
import { FieldComponent } from '../../app/ui/field';
import { MainPageSkeletonComponent } from '../../app/ui/main-page-skeleton';
import { SalePointPinsService, YandexMapComponent, type YandexMap } from '../../app/ui/map';
import { MaskDirective } from '../../app/ui/mask';
import { DeliveryAddressSkeletonComponent, OrderParamsSkeletonComponent } from '../../app/ui/order-skeletons';
import { PageComponent } from '../../app/ui/page';
import { PictureSliderComponent } from '../../app/ui/picture-slider';
import { ProductInfoSkeletonComponent } from '../../app/ui/product-info-skeleton';
import { QuantityIncrementerComponent } from '../../app/ui/quantity';
import {
  SalePointListSkeletonComponent,
  SalePointSkeletonComponent,
  SelfSalePointsSkeletonComponent,
} from '../../app/ui/sale-point-skeletons';
import { ShopBadgeComponent } from '../../app/ui/shop-badge';
import { SliderComponent } from '../../app/ui/slider';
import { SwitchComponent } from '../../app/ui/switch';

const AGREEMENT = `<h3>Согласие на рассылку</h3>${`<p>Я соглашаюсь получать <b>новости и акции</b> на указанный
  мною номер телефона и адрес электронной почты.</p><ol><li>Согласие можно отозвать в профиле.</li><li>Данные не
  передаются третьим лицам.</li></ol>`.repeat(6)}`;
const badge = (text: string, width: number) =>
  `data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="28"><rect width="100%" height="100%" rx="14" fill="white"/><text x="50%" y="19" text-anchor="middle" font-size="14" font-family="sans-serif">${text}</text></svg>`;

@Component({
  selector: 'app-pieces',
  imports: [
    ButtonsToggleComponent,
    CatalogSkeletonComponent,
    DateFieldComponent,
    DeliveryAddressSkeletonComponent,
    DropdownCityComponent,
    FieldComponent,
    MainPageSkeletonComponent,
    MaskDirective,
    OrderParamsSkeletonComponent,
    PageComponent,
    PictureSliderComponent,
    ProductInfoSkeletonComponent,
    ProductSkeletonComponent,
    QuantityIncrementerComponent,
    SalePointListSkeletonComponent,
    SalePointSkeletonComponent,
    SelfSalePointsSkeletonComponent,
    ShopBadgeComponent,
    SliderComponent,
    SwitchComponent,
    YandexMapComponent,
  ],
  templateUrl: './pieces-page.html',
  styles: `
    .board {
      display: grid;
      gap: var(--s3);
    }
    .line {
      display: flex;
      align-items: center;
      flex-wrap: wrap;
      gap: var(--s3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PiecesPage {
  protected readonly nav = inject(NavController);
  protected readonly modals = inject(ModalCtrlService);
  /** What follows "#/": nothing, "failed", or "loading" and the name of a skeleton. */
  protected readonly state = inject(Router).url.split('/')[1];
  protected readonly skeleton = inject(Router).url.split('/')[2];
  protected readonly views = [
    { value: 'map', icon: 'app-icon-location', name: 'На карте' },
    { value: 'info', icon: 'app-icon-list', name: 'Списком' },
  ];
  protected readonly genders = [
    { value: 'male', label: 'Мужчина' },
    { value: 'female', label: 'Женщина' },
  ];
  protected readonly gender = signal<string | undefined>('female');
  protected readonly birthDate = signal<string | null | undefined>(null);
  protected readonly pictures = ['c08a3e', 'f0703a', '8fae3c'].map(
    (colour) =>
      `data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><path fill="%23${colour}" d="M0 0h9v9H0"/></svg>`,
  );
  protected readonly badges = [
    { name: 'Хит', style: '', picture: badge('Хит', 46) },
    { name: 'Новинка недели', style: '', picture: badge('Новинка недели', 130) },
    { name: 'Своя', style: '.element .badge_img { width: 80px; float: right }', picture: badge('−20%', 54) },
  ];
  protected readonly center = { latitude: 55.7906, longitude: 49.1139 };
  private readonly pins = inject(SalePointPinsService);
  protected readonly reload = () => new Promise((resolve) => setTimeout(resolve, 1500));

  constructor() {
    const auth = inject(AuthService);
    void auth.ready(() => auth.login());
    inject(VariablesStateService).setVariables({ 'agreement.newsletter': AGREEMENT });
    inject(UnreadMessagesStateService).setNumOfUnreadMessages(3);
    inject(NavigationStateService).setBottomMenuItems(
      ['home', 'bag', 'promo', 'user'].map((name) => ({
        title: name,
        action: name,
        class: `app-icon-${name}`,
      })) as MenuItem[],
    );
  }

  protected pin(map: YandexMap): void {
    const point = { ...this.center, name: 'Кофе & <b>булки</b>', address: 'Баумана 12' };
    this.pins.show(map, [point], { balloons: true });
  }

  protected openAgreement(): void {
    void this.modals.openModal(
      'AgreementTextModalComponent',
      { cssClass: 'large-height' },
      { agreementTextPath: 'agreement.newsletter' },
    );
  }

  protected openPage(url: string): void {
    void this.modals.openModal('UrlInternalModal', { cssClass: 'large-height' }, { title: 'Меню', url });
  }

  protected openSheet(cssClass: SheetHeight, lines: number): void {
    void this.modals.openModal('PiecesSheet', { cssClass }, { lines });
  }
}
