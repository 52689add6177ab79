import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import {
  AppVersionComponent,
  PROFILE_BLOCKS,
  PROFILE_LOOK,
  ProfileBase,
  type ProfileLook,
  ProfileStampsComponent,
} from '../../profile';
import { PhoneCountryService } from '../../ui/phones';
import { ProfileCardsComponent } from './profile-cards-component';

const CELVARO_LOOK: ProfileLook = {
  cityClass: 'celvaro',
  wheelClass: 'date-time-celvaro',
  editIcon: 'app-icon-profile_settings',
  hasSectionIcons: false,
  wording: {
    own: { 'profile.balance.bonusesTitle': 'Бонусов' },
    fromServer: ['profile.balance.nextStatusLabel'],
  },
  weighsPaymentGroups: false,
  hasPresents: false,
  form: {
    isEmailBeforeBirthDate: false,
    hasCancel: false,
    asksFirstBirthDate: true,
    keepsHiddenCity: true,
    namesNextOrder: true,
  },
  history: { tabs: ['all', 'mobile'] },
  skeleton: {
    rows: [
      { height: 192, widths: [50, 50] },
      { height: 128, widths: [50, 50] },
    ],
    sections: ['info', 'cards', 'history'],
  },
};

@Component({
  selector: 'kvr-celvaro-profile',
  imports: [PROFILE_BLOCKS, AppVersionComponent, ProfileCardsComponent, ProfileStampsComponent],
  providers: [{ provide: PROFILE_LOOK, useValue: CELVARO_LOOK }],
  templateUrl: './celvaro-profile-component.html',
  styles: `
    /* the brand's extra CSS may bring a font of this name */
    :host {
      font-family: Celvaro_regular, Onest, system-ui, sans-serif;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CelvaroProfileComponent extends ProfileBase {
  constructor() {
    super();
    void inject(PhoneCountryService).restoreMask();
  }
}
