import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import { Maskito } from '@maskito/core';
import { maskitoWithPlaceholder } from '@maskito/kit';
import { behindDiallingCode } from './behind-dialling-code';

/**
 * Keeps what is typed within a mask, such as "+7 (***) ***-**-**" with "*" for a digit; the rest of the mask shows
 * behind it. An input event of a field that holds nothing but the mask tells an empty value.
 */
@Directive({ selector: 'input[appMask]' })
export class MaskDirective {
  /** Without a mask anything may be typed. */
  readonly appMask = input<string | null>();
  /** What the first place takes. */
  readonly firstPlace = input(/\d/);

  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  constructor() {
    effect((onCleanup) => {
      const mask = this.appMask();
      if (!mask) return;
      const unfilled = mask.replaceAll('*', '_');
      const places = Array.from(mask, (sign) => (sign === '*' ? /\d/ : sign));
      places[mask.indexOf('*')] = this.firstPlace();
      const options = maskitoWithPlaceholder(unfilled);
      const preprocessors = [...options.preprocessors, behindDiallingCode(mask)];
      const maskito = new Maskito(this.field, { ...options, mask: places, preprocessors });
      const clear = () => {
        if (this.field.value === unfilled) this.field.value = '';
      };
      this.field.addEventListener('input', clear, { capture: true }); // before the screen reads the value
      onCleanup(() => {
        maskito.destroy();
        this.field.removeEventListener('input', clear, { capture: true });
      });
    });
  }
}
