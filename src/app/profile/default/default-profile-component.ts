import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PROFILE_LOOK, type ProfileLook } from '../look/profile-look';
import { PROFILE_BLOCKS, ProfileBase } from '../page/profile-base';
import { MainProfileComponent } from '../tiles/main-profile-component';

const DEFAULT_LOOK: ProfileLook = {
  cityClass: 'default',
  editIcon: 'app-icon-profile_settings',
  hasSectionIcons: true,
  weighsPaymentGroups: true,
  hasPresents: true,
  form: {
    isEmailBeforeBirthDate: false,
    hasCancel: false,
    asksFirstBirthDate: false,
    keepsHiddenCity: false,
    namesNextOrder: true,
  },
  history: { tabs: ['all', 'mobile'] },
  skeleton: {
    rows: [
      { height: 192, widths: [50, 50] },
      { height: 152, widths: [100] },
      { height: 128, widths: [48] },
    ],
    sections: ['info', 'addresses', 'cards', 'history'],
  },
};

/** The profile of every brand that has none of its own. */
@Component({
  selector: 'kvr-default-profile',
  imports: [PROFILE_BLOCKS, MainProfileComponent],
  providers: [{ provide: PROFILE_LOOK, useValue: DEFAULT_LOOK }],
  templateUrl: './default-profile-component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DefaultProfileComponent extends ProfileBase {}
