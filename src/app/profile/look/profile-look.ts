import { InjectionToken } from '@angular/core';
import type { ProfileTab } from '../../core/platform';
import type { HistoryLook } from '../../order/history';

/** In what the profiles of brands differ. Each variant provides its own, and the shared blocks follow it. */
export interface ProfileLook {
  /** For the brand's CSS. */
  cityClass: string;
  wheelClass?: string;
  editIcon: string;
  hasSectionIcons: boolean;
  /** A brand with words of its own shows the built-in texts, whatever the server sends, but for these. */
  wording?: { own?: Record<string, string>; fromServer?: readonly string[] };

  /** The groups of sale points decide whether cards and addresses are of any use. */
  weighsPaymentGroups: boolean;
  hasPresents: boolean;

  form: {
    isEmailBeforeBirthDate: boolean;
    hasCancel: boolean;
    /** A birth date that is not set yet may be chosen even where it may not be changed. */
    asksFirstBirthDate: boolean;
    /** The stored city is sent also when the form has no field for it. */
    keepsHiddenCity: boolean;
    /** The saved name and surname serve the next order. */
    namesNextOrder: boolean;
  };
  history: { tabs: readonly ('all' | 'mobile')[] } & Partial<HistoryLook>;
  /** The places of the tiles while they load (px high, % wide), and the sections that have a placeholder. */
  skeleton: {
    rows: readonly { height: number; widths: readonly number[] }[];
    sections: readonly ProfileTab[];
  };
}

export const PROFILE_LOOK = new InjectionToken<ProfileLook>('the look of the profile');
