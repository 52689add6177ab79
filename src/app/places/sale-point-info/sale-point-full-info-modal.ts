import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  type OnInit,
} from '@angular/core';
import { SafeHtmlPipe } from '../../core/html';
import { ImageService } from '../../core/images';
import { InlineCssComponent } from '../../core/inline-css';
import { NavService } from '../../core/navigation';
import { PlatformService } from '../../core/platform';
import { ApiService, type SalePoint } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { injectOrderBrand } from '../../order/order-brand';
import { trackVisit } from '../../shell/events';
import { CustomContentService, LinkActionsService } from '../../ui/link-actions';
import { PictureSliderComponent } from '../../ui/picture-slider';
import { readPictures } from '../../ui/pictures';
import { SheetComponent } from '../../ui/sheet';
import { SalePointHoursComponent } from './sale-point-hours-component';
import { WithHoursPipe } from './with-hours-pipe';

/** All about one sale point: the page that the brand has written for it, or else a plain card. */
@trackVisit('sale-point-full-info-modal')
@Component({
  selector: 'app-sale-point-info',
  imports: [PictureSliderComponent, SafeHtmlPipe, SalePointHoursComponent, SheetComponent, VarTextPipe],
  templateUrl: './sale-point-full-info-modal.html',
  styleUrl: './sale-point-full-info-modal.css',
  host: { '(document:click)': 'onCustomContentClick($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SalePointFullInfoModal extends InlineCssComponent implements OnInit {
  readonly salePointInfo = input.required<SalePoint>();

  private readonly api = inject(ApiService);
  private readonly nav = inject(NavService);
  private readonly imageService = inject(ImageService);
  private readonly platform = inject(PlatformService);
  private readonly content = inject(CustomContentService);
  private readonly links = inject(LinkActionsService);
  private readonly order = injectOrderBrand();
  private readonly hours = inject(WithHoursPipe);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly page = computed(() => this.salePointInfo().mobile_app_content_items?.[0]);
  protected readonly videoUrl = computed(() => this.content.getVideoUrl(this.page() ?? {}));
  protected readonly images = computed(() =>
    readPictures(this.page()?.content_images).flatMap(
      (url) => this.imageService.resizeCoverW({ width: this.platform.width, url, coefficient: 2 }) ?? [],
    ),
  );

  /** The main page opens its points without today's hours. */
  protected readonly withHours = computed(() => {
    const point = this.salePointInfo();
    return point.order_time && !point.working_time_today ? this.hours.transform(point) : point;
  });

  private brandIds?: Promise<string | undefined>;
  private isOrdering = false;

  ngOnInit(): void {
    const page = this.page();
    if (page) this.brandIds = this.getBrandIds(page.id);
  }

  inlineCss(): string | undefined {
    return this.page()?.content_style;
  }

  protected call(phoneNumber: string): Promise<void> {
    return this.nav.externalUrl(`tel:+${phoneNumber}`);
  }

  protected async onCustomContentClick(tap: Event): Promise<void> {
    if (!(tap.target instanceof Element)) return;
    const orderButton = tap.target.closest('.order-delivery');
    if (!orderButton) return this.follow(tap);
    if (this.isOrdering) return;
    this.isOrdering = true;
    orderButton.setAttribute('aria-busy', 'true');
    try {
      const brandIds = await this.brandIds; // nothing else needs it
      if (!this.destroyRef.destroyed) await this.follow(tap, brandIds);
    } finally {
      this.isOrdering = false;
      orderButton.removeAttribute('aria-busy');
    }
  }

  private follow(tap: Event, brandIds?: string): Promise<void> {
    const { latitude = '', longitude = '' } = this.salePointInfo();
    return this.links.onSalePoint(tap, { latitude, longitude }, brandIds, this.order);
  }

  private async getBrandIds(pageId: string): Promise<string | undefined> {
    try {
      const { item } = await this.api.contentItem(pageId);
      return item.physical_sale_point?.organization_brand_ids;
    } catch (error) {
      console.error(error);
      return undefined;
    }
  }
}
