import { ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { injectSheet } from '../../core/modals';
import { VarTextPipe } from '../../core/texts';
import { SheetComponent } from '../sheet';
import { makeWheelsSpeak } from './spoken-wheel';

const RUSSIAN = 'ru-RU';

makeWheelsSpeak();

/**
 * A date, a time or both on a wheel, or a day in a calendar that leaves some out. The sheet closes with it
 * as "yyyy-MM-ddTHH:mm:ss" in local time, or with nothing when it is left.
 */
@Component({
  selector: 'app-date-wheel-modal',
  imports: [IonDatetime, SheetComponent, VarTextPipe],
  template: `
    <app-sheet [title]="title()">
      <ion-datetime
        [presentation]="presentation()"
        size="cover"
        [locale]="locale()"
        [class]="wheelClass()"
        [preferWheel]="!isDateEnabled()"
        [isDateEnabled]="isDateEnabled()"
        [hourValues]="hours() || undefined"
        [minuteValues]="minutes() || undefined"
        [firstDayOfWeek]="1"
        [min]="min()"
        [max]="max()"
        [value]="date()"
        (ionChange)="date.set($any($event.detail.value))"
      />
      <div footer class="buttons">
        <button type="button" class="button" (click)="sheet.close()">
          {{ cancelText() || ('global.cancelLabel' | var_text) }}
        </button>
        <button type="button" class="button main" (click)="sheet.close(date())">
          {{ selectText() || ('global.selectLabel' | var_text) }}
        </button>
      </div>
    </app-sheet>
  `,
  styles: `
    ion-datetime {
      --background: transparent;
      --wheel-highlight-background: var(--soft);
      margin: auto;
    }
    /* day, month and year have room side by side in larger text, too */
    ion-datetime::part(wheel) {
      font-size: min(22px, 5.6vw);
    }
    /* the kit's own tint is blue whatever the brand */
    ion-datetime::part(calendar-day active) {
      background: var(--accent);
      box-shadow: none;
      color: var(--on-accent);
    }
    .datetime-prefer-wheel,
    .datetime-presentation-time {
      /* the kit fades into one fixed colour; a mask fades into that of any brand */
      --wheel-fade-background-rgb: none;
      mask-image: linear-gradient(
        transparent,
        rgb(0 0 0/0.45) 42%,
        #000 45% 55%,
        rgb(0 0 0/0.45) 58%,
        transparent
      );
    }
    .buttons {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--s2);
    }
    .buttons > * {
      min-height: 56px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DateWheelModal {
  readonly title = input('');
  readonly value = input<string | null>();
  readonly min = input<string>();
  readonly max = input<string>();
  readonly presentation = input<'date' | 'time' | 'date-time'>('date');
  /** The hours and minutes on offer, joined by commas; all without them. */
  readonly hours = input('');
  readonly minutes = input('');
  readonly isDateEnabled = input<(day: string) => boolean>();
  /** For a brand's own CSS. */
  readonly wheelClass = input('');
  readonly locale = input(RUSSIAN, { transform: readLocale });
  readonly cancelText = input('');
  readonly selectText = input('');

  protected readonly sheet = injectSheet<'DateWheelModal'>();
  private readonly start = computed(() => this.value() || this.max() || new Date().toISOString());
  protected readonly date = linkedSignal(() => this.start());
}

/** The kit fails with a text that names no locale. */
function readLocale(text: string | undefined): string {
  try {
    return Intl.getCanonicalLocales(text).at(0) ?? RUSSIAN;
  } catch {
    return RUSSIAN;
  }
}
