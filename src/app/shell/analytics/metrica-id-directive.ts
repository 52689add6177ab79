import { Directive, inject, input } from '@angular/core';
import { MetricaService } from './metrica-service';

/** Reports a tap on its element under the name that the server gave the element. */
@Directive({ selector: '[appMetricaId]', host: { '(click)': 'report()' } })
export class MetricaIdDirective {
  private readonly metrica = inject(MetricaService);

  readonly appMetricaId = input<string | undefined>('');

  protected report(): void {
    void this.metrica.event(this.appMetricaId());
  }
}
