import { addPoints } from '../guests';
import { buyer, pictures, type Call, type Endpoints } from '../endpoint';

const BONUS_FOR_GROUP = 50;
const BONUS_FOR_POST = 30;
const NETWORKS = { vkontakte: 'is_type_vk', odnoklassniki: 'is_type_od' } as const;
type Network = keyof typeof NETWORKS;

interface TaskBody {
  social_id?: string | null;
  post_id?: string | null;
}

export const social: Endpoints = {
  'social-list': ({ origin }: Call) => ({
    is_external: true,
    social_list: [
      { title: 'ВКонтакте', comment: 'Новинки и фото с кухни', link_url: 'https://vk.example/sdobrina' },
      { title: 'Телеграм', comment: 'Что сегодня из печи', link_url: 'https://telegram.example/sdobrina' },
    ].map((link) => ({ ...link, icon_url: pictures(origin)('logo-menu.svg') })),
  }),
  'social-earn-bonus-list': (call: Call) => {
    const { doneTasks } = buyer(call);
    const networks = Object.keys(NETWORKS) as Network[];
    return {
      bonus_for_group: BONUS_FOR_GROUP,
      bonus_for_post: BONUS_FOR_POST,
      max_bonus: networks.length * (BONUS_FOR_GROUP + BONUS_FOR_POST),
      groups: networks.map((type) => ({ social_id: type, type, done: doneTasks.includes(`group-${type}`) })),
      posts: networks.map((type) => ({ post_id: type, type, done: doneTasks.includes(`post-${type}`) })),
    };
  },
  'social-earn-bonus-item': ({ body, bankOrigin }: Call<TaskBody>) => ({
    social: {
      group_bonus: BONUS_FOR_GROUP,
      post_bonus: BONUS_FOR_POST,
      [NETWORKS[(body.social_id ?? body.post_id) as Network]]: true,
      login_url: `${bankOrigin}/social`,
      group_url: `${bankOrigin}/social`,
      wall_post_url: `${bankOrigin}/social`,
    },
  }),
  'social-vkontakte-get-token': () => ({ token: 'demo-network-token' }),
  'social-vkontakte-group-join': done,
  'social-vkontakte-post': done,
  'social-odnoklassniki-group-join': done,
  'social-odnoklassniki-post': done,
  'social-facebook-group-join-approve': done,
  'social-facebook-post-approve': done,
};

/** A task earns its bonus once. */
function done(call: Call<TaskBody>): void {
  const guest = buyer(call);
  const { social_id, post_id } = call.body;
  const task = social_id ? `group-${social_id}` : `post-${post_id}`;
  if (guest.doneTasks.includes(task)) return;
  guest.doneTasks.push(task);
  addPoints(guest, call.memory.now(), social_id ? BONUS_FOR_GROUP : BONUS_FOR_POST, 'action');
}
