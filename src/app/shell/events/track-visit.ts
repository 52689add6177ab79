import type { AfterViewInit, Type } from '@angular/core';
import { WexorService } from './wexor-service';

/** Reports every opening of a modal or page to the events service under `visitName`. */
export function trackVisit(visitName: string) {
  return (component: Type<object>): void => {
    const prototype = component.prototype as Partial<AfterViewInit>;
    const own = prototype.ngAfterViewInit;
    prototype.ngAfterViewInit = function (this: AfterViewInit) {
      own?.call(this);
      WexorService.getWexorInstance()?.getEvents().visit(visitName);
    };
  };
}
