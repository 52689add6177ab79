import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AlertService } from '../../core/alerts';
import { ModalCtrlService } from '../../core/modals';
import type { BuyerInfo } from '../../core/server';
import { AppSettingsStateService } from '../../core/store';
import { OrderParamsUserInfoStateService } from '../../order/params';
import { PROFILE_LOOK } from '../look/profile-look';
import { ProfileSectionsService } from '../page/profile-sections-service';
import { ProfileStateService } from '../page/profile-state-service';
import { ProfileFormService } from './profile-form-service';

function open(buyer: BuyerInfo, settings: object) {
  const data = signal(buyer);

  const alert = vi.fn(async () => true);
  const buyerUpdate = vi.fn(async () => undefined);
  const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
  TestBed.configureTestingModule({
    providers: [
      ProfileFormService,
      provide(AlertService, { alert, error: alert }),
      provide(AppSettingsStateService, settings),
      provide(ModalCtrlService, {}),
      provide(OrderParamsUserInfoStateService, {}),
      provide(PROFILE_LOOK, { form: {} }),
      provide(ProfileSectionsService, { chosen: () => undefined }),
      provide(ProfileStateService, {
        get data() {
          return data();
        },
        buyerUpdate,
      }),
    ],
  });
  return { form: TestBed.inject(ProfileFormService), alert, buyerUpdate, data };
}

it.each([
  ['given now', false, {}, false],
  ['given now, with the field', false, { form_email_enabled: true }, false],
  ['given long ago, with the field', true, { form_email_enabled: true }, false],
  ['given long ago, without a field to fill in', true, {}, true],
])(
  'a consent to receipts %s: the form without an e-mail is saved only if nobody can add it',
  async (...row) => {
    const [, isStored, settings, isSaved] = row;
    const data = { phone: '79', is_agreed_receive_electronic_receipt: isStored };
    const { form, buyerUpdate } = open(data, { form_electronic_receipt_enabled: true, ...settings });
    form.set({ isAgreedReceiveElectronicReceipt: true });
    await form.saveInfo();
    expect(buyerUpdate).toHaveBeenCalledTimes(isSaved ? 1 : 0);
  },
);

it('takes no changes while the server has the data, and takes them again after a failure', async () => {
  const { form, buyerUpdate } = open({}, {});
  let fail!: (failure: object) => void;
  buyerUpdate.mockReturnValueOnce(new Promise((_, reject) => (fail = reject)));
  const saved = form.saveInfo();
  expect(form.isSending()).toBe(true);
  fail({ success: false });
  await saved;
  expect(form.isSending()).toBe(false);
});

it('saves what has changed elsewhere since it was opened, and what the buyer has changed in it', async () => {
  const { form, buyerUpdate, data } = open({ name: 'Арина', is_refused_receive_messages: true }, {});
  form.set({ name: 'Ирина' });
  data.set({ name: 'Арина', surname: 'Лисова', is_refused_receive_messages: false });
  await form.saveInfo();
  const saved = { name: 'Ирина', surname: 'Лисова', is_refused_receive_messages: false };
  expect(buyerUpdate).toHaveBeenCalledWith(expect.objectContaining(saved));
});
