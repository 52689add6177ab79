export const PICTURES = 'img/social-earn-bonus/';

/** The list of tasks names a network by `type`, a single task by `flag`. */
export const NETWORKS = [
  { type: 'vkontakte', flag: 'is_type_vk', name: 'ВКонтакте', picture: 'vk_small.png' },
  { type: 'odnoklassniki', flag: 'is_type_od', name: 'Одноклассники', picture: 'odk_small.png' },
  { type: 'facebook', flag: 'is_type_fb', name: 'Facebook', picture: 'fb_small.png' },
  { type: 'instagram', flag: 'is_type_inst', name: 'Instagram', picture: 'inst_small.png' },
] as const;
