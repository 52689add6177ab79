import type { PictureAddress } from '../brand/products';
import { animated } from './animated';
import { eveningBread, inviteFriend } from './cafe';
import { everyElement } from './every-element';
import { visitForm } from './visit-form';

/** The marketing widgets of the café by their hash. */
const WIDGETS = new Map<string, (picture: PictureAddress) => object>([
  ['invite-friend', inviteFriend],
  ['evening-bread', eveningBread],
  ['visit-form', visitForm],
  ['every-element', everyElement],
]);

/** Such as "animation-fadeUp". */
const ANIMATED = /^animation-(.+)$/;

export function widget(hash: string, picture: PictureAddress): { settings: object } | undefined {
  const [, animation] = ANIMATED.exec(hash) ?? [];
  const settings = animation ? animated(animation) : WIDGETS.get(hash)?.(picture);
  return settings && { settings };
}
