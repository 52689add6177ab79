/** What the login confirmation modal closes with. */
export const LoginCloseResult = {
  UPDATE: 'update',
  SKIP: 'skip',
  CHANGE_NUMBER: 'changeNumber',
  CHANGE_ACTIVE_MODE: 'changeActiveMode',
} as const;

export type LoginCloseResult = (typeof LoginCloseResult)[keyof typeof LoginCloseResult];
