import { computed, Directive, effect, ElementRef, inject } from '@angular/core';

/**
 * Base of components that show CSS sent by the server. The server writes it for the class ".element", which becomes a
 * class of this one instance, so the rules never reach another.
 */
@Directive()
export abstract class InlineCssComponent {
  readonly className = 'style-' + Math.random().toFixed(16).replace('.', '');
  private readonly instanceCss = computed(() => {
    const css: unknown = this.inlineCss();
    if (typeof css !== 'string') return ''; // the server writes an empty field in several ways
    return css.replace(/<\/?style>/g, '').replaceAll('.element', '.' + this.className);
  });

  constructor() {
    const host: HTMLElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const style = document.createElement('style');
    host.classList.add(this.className);
    effect(() => {
      style.textContent = this.instanceCss();
      // even an empty sheet makes the browser gather the page's rules anew
      if (style.textContent && !style.parentNode) (host.shadowRoot ?? host).append(style);
    });
  }

  /** The server's CSS, with or without its style tags. Signals that it reads keep it up to date. */
  abstract inlineCss(): string | null | undefined;
}
