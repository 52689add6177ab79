import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonMenu } from '@ionic/angular/ion-menu';
import { WidgetPopups } from '../widgets';
import { LeftMenuComponent } from './left-menu-component';

/** The kit's frame that slides in over the pages, with the menu inside. */
@Component({
  selector: 'app-side-menu',
  imports: [IonMenu, LeftMenuComponent],
  template: `
    <ion-menu
      menuId="left"
      side="start"
      contentId="my-content"
      [swipeGesture]="swipeGesture() && !popups.isOpen()"
    >
      <app-left-menu />
    </ion-menu>
  `,
  host: { style: 'display: contents' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SideMenuComponent {
  readonly swipeGesture = input(true);
  protected readonly popups = inject(WidgetPopups);
}
