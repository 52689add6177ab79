import { NavigationActionCode } from '../../core/platform';
import type { MenuItem } from '../../core/server';

const WAITER = { action: NavigationActionCode.CALL_WAITER, class: 'app-icon-dinner', title: 'Официант' };
const PROFILE = { action: NavigationActionCode.PROFILE, class: 'app-icon-user', title: 'Профиль' };

/** At a table of the restaurant the bottom menu has the waiter in place of the profile. Answers with copies. */
export function swapBottomMenuItems(items: readonly MenuItem[], isAtTable: boolean): MenuItem[] {
  const [from, to] = isAtTable ? [PROFILE, WAITER] : [WAITER, PROFILE];
  return items.map((item) => (item.action === from.action ? { ...item, ...to } : { ...item }));
}
