import { ModalCtrlService } from '../../core/modals';
import { ApiService } from '../../core/server';
import { VkIdService } from '../../shell/vk-id';
import { LoginSuccessService } from '../after-login/login-success-service';
import { holdClock, renderPage } from '../../../testing';
import { VkIdLoginPage } from './vk-id-login-page';

it('offers the other ways of logging in after a refusal by VK ID', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const clock = holdClock('2026-03-01T12:00:00');
  const openModal = vi.fn();
  const fixture = renderPage(VkIdLoginPage, {
    inputs: { vkIdAuthPayload: { type: 'code_v2', code: 'c', state: 's', device_id: 'd' } },
    providers: [
      { provide: ApiService, useValue: { authSocial: () => Promise.reject(new Error('refused')) } },
      { provide: LoginSuccessService, useValue: {} },
      { provide: VkIdService, useValue: { showError: async () => true } },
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
  expect(openModal).toHaveBeenCalledExactlyOnceWith('LoginPage', expect.anything());
});
