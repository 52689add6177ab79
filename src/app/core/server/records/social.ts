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
