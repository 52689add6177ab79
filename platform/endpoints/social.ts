import { addPoints } from '../guests';
import { buyer, pictures, Refusal, type Call, type Endpoints } from '../endpoint';

const BONUS_FOR_GROUP = 50;
const BONUS_FOR_POST = 30;
const NETWORKS = {
  vkontakte: 'is_type_vk',
  odnoklassniki: 'is_type_od',
  facebook: 'is_type_fb',
  instagram: 'is_type_inst',
} as const;
type Network = keyof typeof NETWORKS;

interface TaskBody {
  social_id?: string | null;
  post_id?: string | null;
}

export const social: Endpoints = {
  'social-list': ({ origin, bankOrigin }: Call) => ({
    is_external: true,
    social_list: [
      {
        title: 'ВКонтакте',
        comment: 'Новинки и фото с кухни',
        icon_url: 'www/img/social-earn-bonus/vkontakte.png',
      },
      { title: 'Телеграм', comment: 'Что сегодня из печи', icon_url: pictures(origin)('croissant.svg') },
    ].map((link) => ({ ...link, link_url: `${bankOrigin}/social` })),
  }),
  'social-earn-bonus-list': (call: Call) => {
    const { doneTasks } = buyer(call);
    const networks = Object.keys(NETWORKS) as Network[];
    const withGroups = networks.filter((type) => type !== 'instagram');
    return {
      bonus_for_group: BONUS_FOR_GROUP,
      bonus_for_post: BONUS_FOR_POST,
      max_bonus: withGroups.length * BONUS_FOR_GROUP + networks.length * BONUS_FOR_POST,
      groups: withGroups.map((type) => ({
        social_id: type,
        type,
        done: doneTasks.includes(`group-${type}`),
      })),
      posts: networks.map((type) => ({ post_id: type, type, done: doneTasks.includes(`post-${type}`) })),
    };
  },
  'social-earn-bonus-item': ({ body, origin, bankOrigin }: Call<TaskBody>) => ({
    social: {
      group_bonus: BONUS_FOR_GROUP,
      post_bonus: BONUS_FOR_POST,
      [NETWORKS[(body.social_id ?? body.post_id) as Network]]: true,
      login_url: `${origin}/social/login/${body.social_id ?? body.post_id}`,
      group_url: `${bankOrigin}/social`,
      wall_post_url: `${origin}/social/wall`,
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
  if (guest.doneTasks.includes(task)) throw new Refusal('Бонусы за это задание уже начислены');
  guest.doneTasks.push(task);
  addPoints(guest, call.memory.now(), social_id ? BONUS_FOR_GROUP : BONUS_FOR_POST, 'action');
}
