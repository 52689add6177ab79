import { drawSheet } from '../../../testing/draw-sheet';
import { startOrderEngine } from '../../../testing/start-order-engine';
import { FeedbackAddModal } from './feedback-add-modal';

const SEND = 'send-brand-rating-with-image';

beforeEach(() => localStorage.clear());

it.each([
  ['is not sent twice if the guest says no', 0, false, 1, 1],
  ['is sent once more if the guest wants it', 0, true, 1, 2],
  ['goes again unasked after a refusal', { success: false }, false, 0, 2],
])('a rating that did not get through %s', async (_case, reply, answer, questions, posts) => {
  const { server, ask, closed } = await startOrderEngine({ replies: { [SEND]: reply }, answer });
  const { tap } = await drawSheet(FeedbackAddModal, {});
  await tap('Отправить');
  server.replies[SEND] = {};
  await tap('Отправить');
  const sent = server.calls.filter(({ endpoint }) => endpoint === SEND);
  expect([ask.mock.calls.length, sent.length, closed.length]).toEqual([questions, posts, posts - 1]);
});
