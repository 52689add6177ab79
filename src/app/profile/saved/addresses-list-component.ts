/*
 * Lists the delivery addresses held by `ProfileSectionsService` and lets the buyer add or delete
 * one. The list is not copied here: the template reads it from the service, and after an address
 * is added the service is asked to reload. Deleting goes through a confirmation, then the service,
 * and last the address choice kept for orders, which must not outlive the address.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { AlertService } from '../../core/alerts';
import type { DeliveryAddress } from '../../core/server';
import { VariablesStateService } from '../../core/texts';
import { ChooseAddressService, DeliveryAddressService } from '../../order/addresses';
import { AddressFormService } from '../../places/address-form';
import { DeleteButtonComponent } from '../../ui/delete-button';
import { EmptyNoteComponent } from '../../ui/empty-note';
import { ProfileTextPipe } from '../look/profile-text-pipe';
import { ProfileSectionsService } from '../page/profile-sections-service';

/** The buyer's delivery addresses. */
@Component({
  selector: 'app-default-addresses-info, app-addresses-list',
  imports: [DeleteButtonComponent, EmptyNoteComponent, ProfileTextPipe],
  template: `
    @if (sections.addressesList.length) {
      <ol class="layers">
        @for (address of sections.addressesList; track address.id) {
          @let line = addresses.prettyPrint(address);
          <li class="row">
            <span class="mid">{{ $index + 1 }}. {{ line }}</span>
            <button [appDelete]="line" (click)="deleteAddress(address)"></button>
          </li>
        }
      </ol>
    } @else {
      <app-empty-note icon="app-icon-addresses">
        {{ 'profile.addressesInfo.emptyListMessage' | profile_text }}
      </app-empty-note>
    }
    <button type="button" class="button main" (click)="addAddress()">
      <i class="app-icon-plus" aria-hidden="true"></i>
      {{ 'profile.addressesInfo.addLabel' | profile_text }}
    </button>
  `,
  styleUrl: './saved-list.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressesListComponent {
  private readonly alerts = inject(AlertService);
  private readonly texts = inject(VariablesStateService);
  private readonly addressForm = inject(AddressFormService);
  private readonly choices = inject(ChooseAddressService);
  protected readonly addresses = inject(DeliveryAddressService);
  protected readonly sections = inject(ProfileSectionsService);

  protected async addAddress(): Promise<void> {
    // The reload runs only when the form resolves to something truthy. A form that ends without a
    // result costs no request.
    if (await this.addressForm.open()) await this.sections.reload();
  }

  protected async deleteAddress({ id }: DeliveryAddress): Promise<void> {
    // Completes the shared prefix, so `text('header')` reads
    // `profile.addressesInfo.confirmation.deleteAddress.header`.
    const text = (key: string) =>
      this.texts.getVariable(`profile.addressesInfo.confirmation.deleteAddress.${key}`);
    const isSure = await this.alerts.confirm({
      header: text('header'),
      message: text('message'),
      yesText: text('confirmLabel'),
      noText: text('rejectLabel'),
    });
    // The order matters: a refusal stops before the service is called, and the choice is forgotten
    // only once the service reports success. Forgetting earlier would drop the choice of an
    // address that still exists when the deletion fails.
    if (isSure && (await this.sections.deleteAddress(id))) this.choices.forgetDeliveryAddress(id);
  }
}
