/*
 * Edits the number of persons as text and derives the number and its validity from that text. The
 * stored value changes only in `save`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { injectSheet } from '../../core/modals';
import { VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { FieldComponent } from '../../ui/field';
import { OrderParamsUserInfoStateService } from '../params/order-params-user-info-state-service';
import { SingleParamFrameComponent } from './single-param-frame-component';

/**
 * The limit is inclusive: 100 is valid, 101 is not.
 */
const MAX_PERSONS = 100;

/** For how many people the order is. */
@trackVisit('shop-persons-modal')
@Component({
  selector: 'app-shop-persons-modal',
  imports: [FieldComponent, SingleParamFrameComponent, VarTextPipe],
  template: `
    <app-single-param-frame [title]="'modal.persons.title' | var_text" [isValid]="isValid()" (apply)="save()">
      <app-field [label]="('modal.persons.title' | var_text) + ':'">
        <input #field type="tel" pattern="[0-9]*" [value]="text()" (input)="text.set(field.value)" />
      </app-field>
    </app-single-param-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopPersonsModalComponent {
  private readonly sheet = injectSheet<'ShopPersonsModalComponent'>();
  private readonly userInfo = inject(OrderParamsUserInfoStateService);
  protected readonly text = signal(String(this.userInfo.getPersons()));
  /**
   * An empty field gives NaN, which fails both comparisons in `isValid`, so it needs no check of
   * its own. '12' gives 12.
   */
  private readonly persons = computed(() => Number.parseInt(this.text(), 10));
  protected readonly isValid = computed(() => this.persons() >= 1 && this.persons() <= MAX_PERSONS);

  protected async save(): Promise<void> {
    // Stores the number without testing the range again; that test reaches the guest only through
    // `isValid` on the frame.
    this.userInfo.setPersons(this.persons());
    await this.sheet.close(true);
  }
}
