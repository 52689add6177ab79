// What has to be here before the network goes: the offline page, and the movement that brings it in.
export { iosTransitionAnimation } from '@ionic/angular';
export { OfflinePageComponent } from './offline-page-component';
