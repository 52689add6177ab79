import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { LibraryFunctionService } from '../../core/product';
import {
  MainProfileComponent,
  PROFILE_BLOCKS,
  PROFILE_LOOK,
  ProfileBase,
  type ProfileLook,
} from '../../profile';

function zurrowLook(): ProfileLook {
  const library = inject(LibraryFunctionService);
  return {
    cityClass: 'zurrow custom-item',
    editIcon: 'app-icon-edit',
    hasSectionIcons: true,
    wording: {
      own: {
        'profile.balance.bonusesTitle': 'Зурров',
        'profile.purchasesInfo.noOrdersMessage': 'Пока заказов не было',
      },
    },
    weighsPaymentGroups: false,
    hasPresents: false,
    form: {
      isEmailBeforeBirthDate: true,
      hasCancel: true,
      asksFirstBirthDate: true,
      keepsHiddenCity: true,
      namesNextOrder: false,
    },
    history: {
      tabs: ['mobile', 'all'],
      status: '',
      withoutOrder: 'Покупка совершена',
      isRepeatBare: true,
      linePrice: ({ quantity, price }) => {
        const times = Number(quantity) > 1 ? `${library.cutItemParams(quantity)} x ` : '';
        const cost = library.cutItemParams(price);
        return cost && `${times}${cost} ₽`;
      },
    },
    skeleton: {
      rows: [
        { height: 152, widths: [100] },
        { height: 125, widths: [50, 50] },
        { height: 78, widths: [47] },
      ],
      sections: ['info', 'history'],
    },
  };
}

@Component({
  selector: 'kvr-zurrow-profile',
  imports: [PROFILE_BLOCKS, MainProfileComponent],
  providers: [{ provide: PROFILE_LOOK, useFactory: zurrowLook }],
  templateUrl: './zurrow-profile-component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ZurrowProfileComponent extends ProfileBase {}
