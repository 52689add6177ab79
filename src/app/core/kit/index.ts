// The controls kit's services. Its own door would bring every control that any page uses into the first screen; the
// controls themselves come from "@ionic/angular/ion-…", one by one.
export { IonicRouteStrategy, Platform } from '@ionic/angular/common';
export { createAnimation, createGesture, iosTransitionAnimation } from '@ionic/core/components';
export { MenuController } from './menu-controller';
export { NavController } from './nav-controller';
export {
  AlertController,
  LoadingController,
  ModalController,
  PopoverController,
  ToastController,
} from './overlay-controllers';
export { OVER_THE_PAGE } from './over-the-page';
export { provideKit } from './provide-kit';
export { scrollsBack } from './scrolls-back';
export { DOUBLE_TAP_MS, lastTap } from './second-tap';
