import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '@ionic/angular';

/** Stands at the route "main" until the main page exists. */
@Component({
  selector: 'app-main',
  imports: [IonContent, IonHeader, IonTitle, IonToolbar],
  template: `
    <ion-header class="ion-no-border"
      ><ion-toolbar><ion-title>Главная</ion-title></ion-toolbar></ion-header
    >
    <ion-content class="ion-padding"><p>Приложение запущено.</p></ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MainPlaceholderComponent {}
