import {
  ChangeDetectionStrategy,
  Component,
  DOCUMENT,
  ElementRef,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonMenu } from '@ionic/angular/ion-menu';
import { fromEvent } from 'rxjs';
import { WidgetPopups } from '../../core/widget-popups';
import { LeftMenuComponent } from './left-menu-component';

const EDGE_PX = 50;

/** The kit's frame that slides in over the pages, with the menu inside. */
@Component({
  selector: 'app-side-menu',
  imports: [IonMenu, LeftMenuComponent],
  template: `
    <ion-menu menuId="left" side="start" contentId="my-content" [swipeGesture]="swipeGesture()">
      <app-left-menu />
    </ion-menu>
  `,
  host: { style: 'display: contents' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SideMenuComponent {
  readonly swipeGesture = input(true);
  private readonly menu = viewChild.required<IonMenu, ElementRef<HTMLIonMenuElement>>(IonMenu, {
    read: ElementRef,
  });

  /** The kit keeps the menu away from open sheets only. It would come under a question or a widget's popup, too. */
  constructor() {
    const popups = inject(WidgetPopups);
    fromEvent(inject(DOCUMENT), 'pointerdown', { capture: true })
      .pipe(takeUntilDestroyed())
      .subscribe(({ target }) => {
        const isOnPage = (target as Element).closest('#my-content') && !popups.isOpen();
        this.menu().nativeElement.maxEdgeStart = isOnPage ? EDGE_PX : -1;
      });
  }
}
