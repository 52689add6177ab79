import { inject, Pipe, type PipeTransform } from '@angular/core';
import { VariablesStateService } from '../../core/texts';

/** Sets the currency sign of a price apart, as HTML: bind the result to `innerHTML`, which sanitises it. */
@Pipe({ name: 'setBoldCurrencySign' })
export class SetBoldCurrencySignPipe implements PipeTransform {
  private readonly texts = inject(VariablesStateService);

  transform(price: string | readonly string[]): string {
    const all = typeof price === 'string' ? [price] : price;
    const sign = this.texts.getVariable('global.currencySign');
    if (!all[0] || !sign) return all[0] || all.join();
    return all[0].replace(sign, () => `<span class="currency-sign">${sign}</span>`);
  }
}
