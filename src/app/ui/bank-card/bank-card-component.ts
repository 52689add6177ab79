import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { AcquiringCard } from '../../core/server';

/** The payment systems that have a sign. */
const SIGNS: ReadonlyMap<string, string> = new Map([
  ['visa', 'VISA'],
  ['mastercard', 'MasterCard'],
  ['mir', 'МИР'],
  ['jcb', 'JCB'],
]);

/** A saved bank card, as the beginning of a `.row`: the sign of its payment system and its number in groups. */
@Component({
  selector: 'app-bank-card',
  template: `
    <span class="mark">
      @if (system() === 'mastercard') {
        <svg viewBox="0 0 26 16" width="26" role="img" [attr.aria-label]="sign()">
          <circle cx="8" cy="8" r="8" fill="#e5372b" />
          <circle cx="18" cy="8" r="8" fill="#f5a01f" opacity="0.85" />
        </svg>
      } @else {
        {{ sign() }}
      }
    </span>
    <span class="mid">{{ number() }}</span>
  `,
  styles: `
    :host {
      display: contents;
    }
    .mid {
      text-wrap: balance; /* a narrow phone breaks it in the middle */
      word-spacing: 0.2em; /* the font pulls a blank between asterisks together */
      font-variant-ligatures: none; /* and makes one sign of several */
    }
    .mark {
      font-size: var(--t1);
      font-weight: var(--w-loud);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BankCardComponent {
  readonly card = input.required<AcquiringCard>();

  protected readonly system = computed(() => this.card().card_type?.toLowerCase());
  protected readonly sign = computed(() => SIGNS.get(this.system()));
  protected readonly number = computed(() => {
    const number = this.card().card_number ?? '';
    return [number.slice(0, 4), number.slice(4, 8), number.slice(8, 12), number.slice(12)].join(' ');
  });
}
