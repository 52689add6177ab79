import { inject, Pipe, type PipeTransform } from '@angular/core';
import { VariablesStateService } from '../../core/texts';

/** Metres as "250 м", "1.2 км" or, from 5 km on, "13 км"; empty while it is not known. */
@Pipe({ name: 'getDistanceText' })
export class GetDistanceTextPipe implements PipeTransform {
  private readonly texts = inject(VariablesStateService);

  transform(metres?: number): string {
    if (!metres) return '';
    if (metres < 300) return `${Math.round(metres)} ${this.texts.getVariable('global.metersShort')}`;
    const kilometres = metres < 5000 ? Math.round(metres / 100) / 10 : Math.round(metres / 1000);
    return `${kilometres} ${this.texts.getVariable('global.kilometersShort')}`;
  }
}
