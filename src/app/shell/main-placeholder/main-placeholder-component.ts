import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { AppLoadingStateService } from '../../core/store';
import { BottomMenuComponent } from '../menus';
import { AppStartService } from '../start/app-start-service';

/** Stands at the route "main" until the main page exists. */
@Component({
  selector: 'app-main',
  imports: [BottomMenuComponent, IonContent, IonHeader, IonTitle, IonToolbar],
  template: `
    <ion-header class="ion-no-border"
      ><ion-toolbar><ion-title>Главная</ion-title></ion-toolbar></ion-header
    >
    <ion-content>
      @if (isLoaded()) {
        <p>Приложение запущено.</p>
      }
    </ion-content>
    <app-bottom-menu action="home" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MainPlaceholderComponent {
  private readonly loadingState = inject(AppLoadingStateService);
  protected readonly isLoaded = signal(false);

  constructor() {
    inject(AppStartService).ready(() => {
      this.isLoaded.set(true);
      this.loadingState.setSplashScreenState(false);
      this.loadingState.setMainPageLoadedState();
    });
  }
}
