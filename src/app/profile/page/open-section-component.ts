import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PurchasesComponent } from '../history/purchases-component';
import { PersonalInfoComponent } from '../personal-info/personal-info-component';
import { RemoveProfileComponent } from '../personal-info/remove-profile-component';
import { AddressesListComponent } from '../saved/addresses-list-component';
import { CardListComponent } from '../saved/card-list-component';
import { ProfileSectionsService } from './profile-sections-service';

/** The open section in a brand's own profile. The default profile has other element names for the same blocks. */
@Component({
  selector: 'app-open-section',
  imports: [
    AddressesListComponent,
    CardListComponent,
    PersonalInfoComponent,
    PurchasesComponent,
    RemoveProfileComponent,
  ],
  template: `
    @switch (sections.view()) {
      @case ('info') {
        <app-personal-info /> <app-remove-profile />
      }
      @case ('addresses') {
        <app-addresses-list />
      }
      @case ('cards') {
        <app-card-list />
      }
      @case ('history') {
        <app-purchases />
      }
    }
  `,
  host: { style: 'display: contents' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OpenSectionComponent {
  protected readonly sections = inject(ProfileSectionsService);
}
