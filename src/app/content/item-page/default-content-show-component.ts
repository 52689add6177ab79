import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { LinkActionsService } from '../../ui/link-actions';
import { SliderComponent } from '../../ui/slider';
import { ContentTextComponent } from '../item/content-text-component';
import { injectOrderBrand } from '../../order/order-brand';
import { ContentShowBody } from './content-show-body';

@Component({
  selector: 'app-default-content-show',
  imports: [ContentTextComponent, SliderComponent],
  templateUrl: './content-show-body.html',
  styleUrl: './content-show-body.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DefaultContentShowComponent extends ContentShowBody {
  private readonly links = inject(LinkActionsService);
  private readonly order = injectOrderBrand();

  protected onCustomContentClick(tap: Event): Promise<void> {
    return this.links.onContentPage(tap, this.item(), this.order);
  }
}
