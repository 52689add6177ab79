import { Directive, ElementRef, inject, input } from '@angular/core';
import { digitsOf, ForgivenDigit, numberIn } from '../../../shared/phone-number';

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
  private readonly forgiven = new ForgivenDigit();
  /** The text and the selection that the guest changes. */
  private before = { text: '', start: 0, end: 0 };
  /** How many keys in a row have added something in front of other digits. */
  private added = 0;
  /** Where the last change has left the caret. */
  private caret = 0;

  constructor() {
    const listen = <Name extends keyof HTMLElementEventMap>(
      name: Name,
      act: (event: HTMLElementEventMap[Name]) => void,
    ) => this.field.addEventListener(name, act, { capture: true }); // before the screen reads the value
    listen('beforeinput', ({ isComposing }) => isComposing || this.remember());
    listen('input', (event) => this.fill(event as InputEvent));
    // A keyboard that still composes would write its digits once more behind a text that has changed.
    listen('compositionstart', () => this.remember());
    listen('compositionend', () => this.field.dispatchEvent(new Event('input', { bubbles: true })));
  }

  private remember(): void {
    const { value, selectionStart, selectionEnd } = this.field;
    this.before = { text: value, start: selectionStart ?? 0, end: selectionEnd ?? 0 };
  }

  private fill({ inputType = '', isComposing }: InputEvent): void {
    const mask = this.appMask();
    if (!mask || isComposing) return;
    const [lead, ...places] = mask.split('*');
    const code = digitsOf(lead);
    const read = (text: string) =>
      code ? numberIn(text, code, places.length, this.inFront()) : digitsOf(text);
    const isWhole = (text: string) => read(text)?.length === places.length;

    const { value, selectionStart } = this.field;
    const caret = selectionStart ?? value.length;
    let front = value.slice(0, caret);
    let behind = value.slice(caret);
    const { text: before, start, end } = this.before;
    this.before = { text: '', start: 0, end: 0 }; // a browser that fills the field in may not tell before
    const inserted = front.slice(start);
    const isDeleted = inputType.startsWith('delete');
    if (start !== this.caret) this.added = 0;
    this.added = !isDeleted && digitsOf(behind) ? this.added + 1 : 0;
    let digits: string | undefined;
    if (isDeleted && before.startsWith(lead)) {
      [front, behind] = withoutDeleted(front, behind, before, lead, inputType.endsWith('Forward'));
      digits = front + behind;
    } else if (isWhole(inserted)) {
      digits = read(inserted); // in place of a half one, wherever it was pasted
      behind = '';
    } else {
      const rest = before.slice(Math.max(end, lead.length));
      if (before.startsWith(lead) && start < lead.length && digitsOf(rest)) {
        [front, behind] = [lead + inserted, rest]; // nobody types into the dialling code
      }
      front = this.forgiven.asTyped(front);
      // The rest is of the number before. But a slip in front of a whole number's last digit must not make another one.
      if (!isDeleted && isWhole(front) && (this.added > 2 || !isWhole(before))) behind = '';
      if (front.includes('+') && digitsOf(behind)) {
        const both = read(front)?.concat(digitsOf(behind)); // what stands behind the caret belongs to no prefix
        if (both && (both.length < places.length || read(lead + both) === both)) digits = both;
      } else {
        digits = read(front + behind);
        if (!isDeleted) digits ??= this.forgiven.numberIn(front + behind, code, places.length);
      }
    }
    const text = digits === undefined ? bare(front + behind) : digits && fillIn(mask, digits);
    const all = digits === undefined ? digitsOf(front + behind) : code + digits;
    this.show(text, lead, all.length - digitsOf(behind).length);
  }

  private show(text: string, lead: string, digitsInFront: number): void {
    const last = [...text.matchAll(/\d/g)].slice(0, digitsInFront).at(-1);
    this.caret = Math.max(text.startsWith(lead) ? lead.length : 0, last ? last.index + 1 : 0);
    this.field.value = text;
    if (this.field.matches(':focus')) this.field.setSelectionRange(this.caret, this.caret);
  }
}

/** The digits in front of the caret and behind it. Where a sign of the mask was deleted, the digit beside it goes. */
function withoutDeleted(
  front: string,
  behind: string,
  before: string,
  lead: string,
  isForward: boolean,
): [string, string] {
  const code = digitsOf(lead).length;
  const first = lead.startsWith(front) ? '' : digitsOf(front).slice(code);
  const last = digitsOf(behind).slice(code - digitsOf(before).length); // without the code
  if (digitsOf(front + behind) !== digitsOf(before)) return [first, last];
  return isForward ? [first, last.slice(1)] : [first.slice(0, -1), last];
}

function fillIn(mask: string, digits: string): string {
  let used = 0;
  return mask.replace(/\*/g, () => digits.charAt(used++) || '_');
}

function bare(text: string): string {
  return (text.includes('+') ? '+' : '') + digitsOf(text).slice(0, MOST_DIGITS);
}
