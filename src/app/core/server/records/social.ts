import { flag, number, type Read, record, records } from '../reading';
import type { ApiReply } from './api-reply';

export interface SocialListReply extends ApiReply {
  social_list: { icon_url: string; title: string; comment?: string; link_url: string }[];
  is_external?: boolean;
}

export interface SocialTask {
  social_id?: string;
  post_id?: string;
  type: 'vkontakte' | 'odnoklassniki' | 'facebook' | 'instagram';
  done: boolean;
}

export interface SocialEarnBonusListReply extends ApiReply {
  bonus_for_group: number;
  bonus_for_post: number;
  max_bonus: number;
  groups: SocialTask[];
  posts: SocialTask[];
}

export interface SocialEarnBonusItem {
  group_bonus: number;
  post_bonus: number;
  is_type_vk?: boolean;
  is_type_od?: boolean;
  is_type_fb?: boolean;
  is_type_inst?: boolean;
  login_url?: string;
  group_url?: string;
  wall_post_url?: string;
}

export interface ReferralInfoReply extends ApiReply {
  is_found: boolean;
  is_waiting_for_install_app?: boolean;
}

export interface InviteReferralCodeReply extends ApiReply {
  referral_code: string;
  amount_referrals: number;
}

export const socialPages: Read<SocialListReply> = record({ social_list: records({}), is_external: flag });

const tasks: Read<SocialTask[]> = records({ done: flag });
export const socialTasks: Read<SocialEarnBonusListReply> = record({
  bonus_for_group: number,
  bonus_for_post: number,
  max_bonus: number,
  groups: tasks,
  posts: tasks,
});
export const socialTask: Read<ApiReply & { social: SocialEarnBonusItem }> = record({
  social: record({
    group_bonus: number,
    post_bonus: number,
    is_type_vk: flag,
    is_type_od: flag,
    is_type_fb: flag,
    is_type_inst: flag,
  }),
});

export const referral: Read<ReferralInfoReply> = record({ is_found: flag, is_waiting_for_install_app: flag });
export const invitation: Read<InviteReferralCodeReply> = record({ amount_referrals: number });

export const greatestGift: Read<ApiReply & { max_bonus: number; purchase_exists?: boolean }> = record({
  max_bonus: number,
  purchase_exists: flag,
});
export const givenBonuses: Read<ApiReply & { bonus_write_off: number }> = record({ bonus_write_off: number });
