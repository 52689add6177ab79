import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
  model,
  ViewEncapsulation,
} from '@angular/core';
import type { DeliveryAddressAddRequest } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { FieldComponent } from '../../ui/field';

export type AddressPart = keyof DeliveryAddressAddRequest;

export interface AddressField {
  part: AddressPart;
  /** A key of the texts. */
  label: string;
  /** Three of them share a line. */
  isShort?: boolean;
}

export const NO_ADDRESS: DeliveryAddressAddRequest = {
  city: '',
  street: '',
  house: '',
  bld: '',
  str: '',
  apartment: '',
  porch: '',
  level: '',
  door_phone: '',
  address_for_geocode: '',
};

/** The typed parts of a new address as one block; a form's own fields stand between the tags and come first. */
@Component({
  selector: 'app-address-fields',
  imports: [FieldComponent, VarTextPipe],
  template: `
    <ng-content />
    @for (field of fields(); track field.part) {
      <app-field [class.short]="field.isShort" [label]="field.label | var_text">
        <input
          #typed
          autocomplete="off"
          [name]="field.part"
          [value]="address()[field.part]"
          (input)="change(field.part, typed.value)"
        />
      </app-field>
    }
  `,
  styles: `
    app-address-fields.layers {
      grid-template-columns: repeat(3, minmax(0, 1fr));
    }
    app-address-fields > :not(.short) {
      grid-column: 1 / -1;
    }
    app-address-fields.layers > .short {
      padding-right: var(--s2);
    }
  `,
  encapsulation: ViewEncapsulation.None, // it lays out the form's own fields too
  host: { class: 'layers' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressFieldsComponent {
  readonly fields = input.required<readonly AddressField[]>();
  readonly address = model.required<DeliveryAddressAddRequest>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  focus(part: AddressPart): void {
    this.host.querySelector<HTMLElement>(`input[name=${part}]`)?.focus();
  }

  protected change(part: AddressPart, text: string): void {
    this.address.update((address) => ({ ...address, [part]: text }));
  }
}
