import { Directive, ElementRef, inject, input } from '@angular/core';
import { digitsOf, numberIn } from '../../../shared/phone-number';

const MOST_DIGITS = 15;

/**
 * Keeps what is typed within a mask, such as "+7 (***) ***-**-**" with "*" for a digit; the rest of the mask shows
 * behind it. A number that the mask's country can't have stands there bare, so that it is neither lost nor taken for
 * another one. An input event of a field that holds nothing but the mask tells an empty value.
 */
@Directive({ selector: 'input[appMask]' })
export class MaskDirective {
  /** Without a mask anything may be typed. */
  readonly appMask = input<string | null>();
  /** What no number begins with, where that is more than the dialling code tells. */
  readonly inFront = input<RegExp>();

  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private before = '';

  constructor() {
    this.field.addEventListener('beforeinput', () => (this.before = this.field.value));
    // before the screen reads the value
    this.field.addEventListener('input', (event) => this.fill(event as InputEvent), { capture: true });
  }

  private fill({ inputType }: InputEvent): void {
    const mask = this.appMask();
    if (!mask) return;
    const { value } = this.field;
    const caret = this.field.selectionStart ?? value.length;
    const lead = mask.slice(0, mask.indexOf('*'));
    const isDeleted = inputType?.startsWith('delete') && this.before.startsWith(lead);
    const digits = isDeleted
      ? this.withoutDeleted(lead, caret, inputType.endsWith('Forward'))
      : this.typed(mask, lead, caret);

    const places = mask.replaceAll('*', '_');
    const text = digits === undefined ? bare(value) : digits && fillIn(places, digits);
    const behindCaret = digitsOf(value.slice(caret)).length;
    const lastBefore = [...text.matchAll(/\d/g)].at(-1 - behindCaret);
    const position = Math.max(lead.length, (lastBefore?.index ?? 0) + 1);
    this.field.value = text;
    if (this.field.matches(':focus')) this.field.setSelectionRange(position, position);
  }

  private typed(mask: string, lead: string, caret: number): string | undefined {
    const { value } = this.field;
    const length = mask.split('*').length - 1;
    const code = digitsOf(lead);
    if (!code) return digitsOf(value).slice(0, length);
    const read = (text: string) => numberIn(text, code, length, this.inFront());
    // a whole number takes the place of a half one, wherever it was pasted
    const pasted = read(value.slice(caret - Math.max(0, value.length - this.before.length), caret));
    return pasted?.length === length ? pasted : read(value);
  }

  /** Where the guest has deleted a sign of the mask, the digit beside it goes. */
  private withoutDeleted(lead: string, caret: number, isForward: boolean): string {
    const { value } = this.field;
    const head = value.slice(0, caret);
    const code = digitsOf(lead).length;
    const front = lead.startsWith(head) ? '' : digitsOf(head).slice(code);
    const end = digitsOf(value.slice(caret)).slice(code - digitsOf(this.before).length); // without the code
    if (digitsOf(value) !== digitsOf(this.before)) return front + end;
    return isForward ? front + end.slice(1) : front.slice(0, -1) + end;
  }
}

function fillIn(places: string, digits: string): string {
  let used = 0;
  return places.replace(/_/g, (place) => digits.charAt(used++) || place);
}

function bare(text: string): string {
  return (text.includes('+') ? '+' : '') + digitsOf(text).slice(0, MOST_DIGITS);
}
