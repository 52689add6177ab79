import { AsyncPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ImageService } from '../../core/images';
import { StyleStateService } from '../../core/store';
import { VarTextPipe } from '../../core/texts';
import { PhonePipe } from '../../ui/phones';
import { BlockCardBase } from './block-card-base';

/** The balance card of every brand that has none of its own. */
@Component({
  selector: 'block-card-default',
  imports: [AsyncPipe, PhonePipe, VarTextPipe],
  templateUrl: './block-card-default-component.html',
  styleUrl: './block-card-default-component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BlockCardDefaultComponent extends BlockCardBase {
  private readonly style = inject(StyleStateService);
  private readonly images = inject(ImageService);

  protected readonly params = computed(() => this.block().params ?? {});
  protected readonly card = computed(() => this.data().card ?? {});
  protected readonly opacity = computed(() => this.style.getMainMenuButtonsOpacity() || 1);
  /** Sharp also where the brand's logo is higher than a strip. */
  protected readonly logoByDensity = computed(() => {
    const width = -2 * this.style.getBlockBalanceHorizontalMargin();
    const url = this.data().logo_raw?.replaceAll(' ', '%20');
    return [1, 2, 3]
      .map((coefficient) => `${this.images.resizeCoverW({ width, url, coefficient })} ${coefficient}x`)
      .join(', ');
  });
  protected readonly hasCodes = computed(() => {
    const { balance_generate_code, balance_card_payment_code } = this.params();
    return this.data().isLoggedIn && !!(balance_generate_code || balance_card_payment_code);
  });

  protected readonly total = computed(() => String(this.card().balance_total ?? 0));
}
