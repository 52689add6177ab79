import { TestBed } from '@angular/core/testing';
import { holdClock } from '../../../testing';
import { AlertService } from '../../core/alerts';
import { MessagesService } from '../../core/messages';
import { ApiService } from '../../core/server';
import { readPhotos } from './message-list';
import { MessagesListService } from './messages-list-service';

const message = (id: string, created_at: string | null, read = true) => ({ id, created_at, read });

async function open(list: object[], marks = () => Promise.resolve({})) {
  const clock = holdClock('2025-03-31T12:00');
  const api = { pushNotificationList: () => Promise.resolve({ list }), pushNotificationsRead: vi.fn(marks) };
  const setUnreadToZero = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      MessagesListService,
      { provide: ApiService, useValue: api },
      { provide: AlertService, useValue: {} },
      { provide: MessagesService, useValue: { setUnreadToZero } },
    ],
  });
  const messages = TestBed.inject(MessagesListService);
  void messages.loadData();
  await clock.pass(999);
  expect(messages.status()).toBe('loading');
  await clock.pass(1);
  return { messages, api, setUnreadToZero, ids: () => messages.shown().map(({ id }) => id) };
}

describe('the list of messages', () => {
  it('shows three with each day together, and on request those of the last month', async () => {
    const { messages, ids } = await open([
      message('a', '2025-03-30 18:00:00'),
      message('b', '2025-03-20 12:00:00'),
      message('c', '2025-03-30T09:00:00'),
      message('just inside', '2025-03-03 12:00:02'),
      message('just outside', '2025-03-03 12:00:01'),
      message('undated', null),
    ]);
    expect([ids(), messages.hasPrevious()]).toEqual([['a', 'c', 'b'], true]);

    messages.showLastMessages();
    expect([ids(), messages.hasPrevious()]).toEqual([['a', 'c', 'b', 'just inside'], false]);
  });

  it('offers no more when the rest is older, and keeps times as they were written', async () => {
    const { messages } = await open([...'abcd'].map((id) => message(id, '2024-01-05 10:15:00+11:00')));
    expect(messages.hasPrevious()).toBe(false);
    expect(messages.shown()[0].created_at).toBe('2024-01-05 10:15:00');
  });

  it('clears the count without a request when there is nothing to mark', async () => {
    const { api, setUnreadToZero, messages } = await open([]);
    expect(messages.status()).toBe('loaded');
    expect(api.pushNotificationsRead).not.toHaveBeenCalled();
    expect(setUnreadToZero).toHaveBeenCalled();
  });

  it('shows the messages but keeps the count when the read marks fail', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const list = [message('new', '2025-03-30', false), message('', '2025-03-30', false), message('old', '')];
    const { api, setUnreadToZero, ids } = await open(list, () => Promise.reject(new Error('offline')));
    expect(api.pushNotificationsRead).toHaveBeenCalledExactlyOnceWith(['new']);
    expect(setUnreadToZero).not.toHaveBeenCalled();
    expect(ids()).toHaveLength(3);
  });

  it.each(['[{', 'null', '{}', '[null]', '[{"width":5}]', null])('finds no photos in %s', (images) => {
    expect(readPhotos(images)).toEqual([]);
  });
});
