import { inject } from '@angular/core';
import { ToggleBoxComponent } from '../header/toggle-box-component';
import { UserInfoComponent } from '../header/user-info-component';
import { PurchasesComponent } from '../history/purchases-component';
import { PersonalInfoComponent } from '../personal-info/personal-info-component';
import { RemoveProfileComponent } from '../personal-info/remove-profile-component';
import { AddressesListComponent } from '../saved/addresses-list-component';
import { CardListComponent } from '../saved/card-list-component';
import { ProfileSkeletonComponent } from '../skeletons/profile-skeleton-component';
import { SectionSkeletonComponent } from '../skeletons/section-skeleton-component';
import { OpenSectionComponent } from './open-section-component';
import { ProfileSectionsService } from './profile-sections-service';
import { ProfileStateService } from './profile-state-service';

/** The blocks that every variant has. Each answers to the element names that the brands' CSS knows it by. */
export const PROFILE_BLOCKS = [
  AddressesListComponent,
  CardListComponent,
  OpenSectionComponent,
  PersonalInfoComponent,
  ProfileSkeletonComponent,
  PurchasesComponent,
  RemoveProfileComponent,
  SectionSkeletonComponent,
  ToggleBoxComponent,
  UserInfoComponent,
] as const;

/** A variant of the profile only lays out blocks, and provides the `PROFILE_LOOK` that they follow. */
export abstract class ProfileBase {
  protected readonly state = inject(ProfileStateService);
  protected readonly sections = inject(ProfileSectionsService);
}
