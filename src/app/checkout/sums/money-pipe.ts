import { inject, Pipe, type PipeTransform } from '@angular/core';
import { VariablesStateService } from '../../core/texts';

/** An amount as the server sent it, with the currency sign. Nothing while there is none. */
@Pipe({ name: 'money' })
export class MoneyPipe implements PipeTransform {
  private readonly texts = inject(VariablesStateService);

  transform(amount?: number | string | null): string {
    if (amount === undefined || amount === null) return '';
    return `${amount} ${this.texts.getVariable('global.currencySign')}`;
  }
}
