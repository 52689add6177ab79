import { Directive, inject, Injector, input } from '@angular/core';
import { MetricaService } from './metrica-service';

/** Reports a tap on its element under the name that the server gave the element. */
@Directive({ selector: '[appMetricaId]', host: { '(click)': 'report()' } })
export class MetricaIdDirective {
  /** The service is made at the first tap: making it sets the app's start going, which drawing an element must not do. */
  private readonly injector = inject(Injector);

  readonly appMetricaId = input<string | undefined>('');

  protected report(): void {
    void this.injector.get(MetricaService).event(this.appMetricaId());
  }
}
