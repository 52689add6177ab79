import { renderPage } from '../../../testing';
import { ApiService } from '../../core/server';
import { MetricaService } from '../../shell/analytics';
import { PushService } from '../../shell/push';
import { MessagesListModal } from './messages-list-modal';

it('loads anew when the guest taps a notification while the list is open, and no more once it has closed', () => {
  const pushNotificationList = vi.fn(async () => ({ list: [] }));
  const event = vi.fn();
  const fixture = renderPage(MessagesListModal, {
    providers: [
      { provide: ApiService, useValue: { pushNotificationList } },
      { provide: MetricaService, useValue: { event } },
    ],
  });
  const push = fixture.debugElement.injector.get(PushService);
  push.openedAgain$.next({ fromPush: true });
  fixture.destroy();
  push.openedAgain$.next({ fromPush: true });
  expect(pushNotificationList).toHaveBeenCalledTimes(2);
  expect(event.mock.calls.flat()).toEqual([
    'messages-list-modal',
    'messages-list-modal',
    'message-push-click',
  ]);
});
