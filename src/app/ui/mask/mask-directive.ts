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
    const read = (text: string) => numberIn(text, code, places.length, this.inFront());
    const isWhole = (text: string) => !!code && read(text)?.length === places.length;

    let text = this.field.value;
    const caret = this.field.selectionStart ?? text.length;
    let behind = text.slice(caret);
    const { text: before, start, end } = this.before;
    this.before = { text: '', start: 0, end: 0 }; // a browser that fills the field in may not tell before
    const inserted = text.slice(start, caret);
    const isDeleted = inputType.startsWith('delete');
    let digits: string | undefined;
    if (isDeleted && before.startsWith(lead)) {
      digits = withoutDeleted(text, caret, before, lead, inputType.endsWith('Forward'));
    } else if (isWhole(inserted)) {
      digits = read(inserted); // in place of a half one, wherever it was pasted
      behind = '';
    } else {
      if (before.startsWith(lead) && end < lead.length) {
        behind = before.slice(lead.length);
        text = lead + inserted + behind; // nobody types into the dialling code
      }
      text = this.forgiven.asTyped(text);
      digits = code ? read(text) : digitsOf(text).slice(0, places.length);
      if (!isDeleted && !behind) digits ??= this.forgiven.numberIn(text, code, places.length);
    }
    this.show(
      digits === undefined ? bare(text) : digits && fillIn(mask, digits),
      lead,
      digitsOf(behind).length,
    );
  }

  private show(text: string, lead: string, digitsBehindCaret: number): void {
    const lastBefore = [...text.matchAll(/\d/g)].at(-1 - digitsBehindCaret);
    const caret = Math.max(lead.length, (lastBefore?.index ?? 0) + 1);
    this.field.value = text;
    if (this.field.matches(':focus')) this.field.setSelectionRange(caret, caret);
  }
}

/** Where the guest has deleted a sign of the mask, the digit beside it goes. */
function withoutDeleted(
  text: string,
  caret: number,
  before: string,
  lead: string,
  isForward: boolean,
): string {
  const head = text.slice(0, caret);
  const code = digitsOf(lead).length;
  const front = lead.startsWith(head) ? '' : digitsOf(head).slice(code);
  const end = digitsOf(text.slice(caret)).slice(code - digitsOf(before).length); // without the code
  if (digitsOf(text) !== digitsOf(before)) return front + end;
  return isForward ? front + end.slice(1) : front.slice(0, -1) + end;
}

function fillIn(mask: string, digits: string): string {
  let used = 0;
  return mask.replace(/\*/g, () => digits.charAt(used++) || '_');
}

function bare(text: string): string {
  return (text.includes('+') ? '+' : '') + digitsOf(text).slice(0, MOST_DIGITS);
}
