import { DestroyRef, ElementRef, inject, Injectable, type Signal, signal } from '@angular/core';

/** Which lines of the cart are on the screen. One observer serves them all. */
@Injectable({ providedIn: 'root' })
export class LinesInSight {
  private readonly listeners = new WeakMap<Element, (isInSight: boolean) => void>();
  private readonly observer = new IntersectionObserver((changes) => {
    for (const { target, isIntersecting } of changes) this.listeners.get(target)?.(isIntersecting);
  });

  /** For the line that is being created, as long as it lives. */
  injectIsInSight(): Signal<boolean> {
    const line = inject<ElementRef<Element>>(ElementRef).nativeElement;
    const isInSight = signal(true);
    this.listeners.set(line, (value) => isInSight.set(value));
    this.observer.observe(line);
    inject(DestroyRef).onDestroy(() => this.observer.unobserve(line));
    return isInSight;
  }
}
