/** The sections of the profile page, named after "#" in its address. */
export const ProfileTab = {
  INFO: 'info',
  CARDS: 'cards',
  ADDRESSES: 'addresses',
  HISTORY: 'history',
} as const;

export type ProfileTab = (typeof ProfileTab)[keyof typeof ProfileTab];
