import { ModalCtrlService } from '../../core/modals';
import { ApiService } from '../../core/server';
import { VkIdService } from '../../shell/vk-id';
import { LoginSuccessService } from '../after-login/login-success-service';
import { holdClock, renderPage } from '../../../testing';
import { VkIdLoginPage } from './vk-id-login-page';

it.each([
  ['offers the other ways of logging in', { isOffline: false, opened: [['LoginPage', expect.anything()]] }],
  ['opens nothing over the offline page', { isOffline: true, opened: [] }],
])('after a refusal by VK ID %s', async (_, { isOffline, opened }) => {
  vi.spyOn(console, 'error').mockReturnValue();
  const clock = holdClock('2026-03-01T12:00:00');
  const openModal = vi.fn();
  const fixture = renderPage(VkIdLoginPage, {
    inputs: { vkIdAuthPayload: { type: 'code_v2', code: 'c', state: 's', device_id: 'd' } },
    providers: [
      { provide: ApiService, useValue: { authSocial: () => Promise.reject(new Error('refused')) } },
      { provide: LoginSuccessService, useValue: {} },
      // the offline page takes away the alert, which settles then, and the sheet
      { provide: VkIdService, useValue: { showError: async () => isOffline && fixture.destroy() } },
      {
        provide: ModalCtrlService,
        useValue: {
          openModal,
          closeSheetOf: async () => undefined,
          setIsCanDismissValue: () => undefined,
          setClickCanDismiss: async () => undefined,
        },
      },
    ],
  });
  void fixture.componentInstance['ionViewDidEnter']();
  await clock.pass(600);
  expect(openModal.mock.calls).toEqual(opened);
});
