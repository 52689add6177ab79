import { Directive, inject, Injector, input } from '@angular/core';
import { MetricaService } from './metrica-service';

/** Reports a tap on its element under the name that the server gave the element. */
@Directive({ selector: '[appMetricaId]', host: { '(click)': 'report()' } })
export class MetricaIdDirective {
  /**
   * The service is created at the first tap only: with it the start of the app would begin, and drawing an element must
   * not do that.
   */
  private readonly injector = inject(Injector);

  readonly appMetricaId = input<string | undefined>('');

  protected report(): void {
    void this.injector.get(MetricaService).event(this.appMetricaId());
  }
}
