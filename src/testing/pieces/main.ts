// A page of the shared pieces with their states, to look at while you change them. It never ships;
// docs/pieces.md has the command.
import { ChangeDetectionStrategy, Component, provideZonelessChangeDetection } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideRouter, RouteReuseStrategy, withHashLocation } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonicRouteStrategy, provideKit } from '../../app/core/kit';
import { AREAS } from '../../app/core/areas';
import { loadMoreIcons } from '../../app/core/images';
import type { Sheet } from '../../app/core/modals';
import { ApiService } from '../../app/core/server';
import { UI_AREA } from '../../app/ui/area';

declare module '../../app/core/modals' {
  interface Sheets {
    PiecesSheet: Sheet<{ lines: number }>;
  }
}

@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet],
  template: `<ion-app><ion-router-outlet /></ion-app>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class PiecesRoot {}

const server: Partial<ApiService> = {
  profileCityList: async () => ({
    success: true,
    city_list: ['Казань', 'Набережные Челны', 'Рязань', 'Нижний Новгород'].map((name, i) => ({
      id: String(i + 1),
      name,
    })),
  }),
  getCrossUrl: async () => ({ success: true, url: new URL('#/loading/main', location.href).href }),
};

loadMoreIcons();
bootstrapApplication(PiecesRoot, {
  providers: [
    provideZonelessChangeDetection(),
    provideKit(),
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    provideRouter(
      ['', ':state', ':state/:skeleton'].map((path) => ({
        path,
        loadComponent: () => import('./pieces-page').then((m) => m.PiecesPage),
      })),
      withHashLocation(),
    ),
    { provide: ApiService, useValue: server },
    {
      provide: AREAS,
      useValue: [
        UI_AREA,
        { sheets: { PiecesSheet: () => import('./pieces-sheet').then((m) => m.PiecesSheet) } },
      ],
    },
  ],
}).catch((error: unknown) => console.error(error));
