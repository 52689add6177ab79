import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal } from '@angular/core';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { ModalCtrlService } from '../../core/modals';
import { VarTextPipe } from '../../core/texts';
import { SheetComponent } from '../sheet';

/** A date on a wheel. The sheet closes with it as "yyyy-MM-dd", or with nothing when it is left. */
@Component({
  selector: 'app-date-wheel-modal',
  imports: [IonDatetime, SheetComponent, VarTextPipe],
  template: `
    <app-sheet [title]="title()">
      <ion-datetime
        presentation="date"
        locale="ru-RU"
        size="cover"
        [class]="wheelClass()"
        [preferWheel]="true"
        [firstDayOfWeek]="1"
        [min]="min()"
        [max]="max()"
        [value]="date()"
        (ionChange)="date.set($any($event.detail.value))"
      />
      <div footer class="buttons">
        <button type="button" class="button" (click)="modals.closeModal()">
          {{ 'global.cancelLabel' | var_text }}
        </button>
        <button type="button" class="button main" (click)="modals.closeModal(date().slice(0, 10))">
          {{ 'global.selectLabel' | var_text }}
        </button>
      </div>
    </app-sheet>
  `,
  styles: `
    ion-datetime {
      --background: transparent;
      --wheel-highlight-background: var(--soft);
      --wheel-fade-background-rgb: 255, 255, 255;
      margin: auto;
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
  /** For a brand's own CSS. */
  readonly wheelClass = input('');

  protected readonly modals = inject(ModalCtrlService);
  private readonly start = computed(() => this.value() || this.max() || new Date().toISOString());
  protected readonly date = linkedSignal(() => this.start());
}
