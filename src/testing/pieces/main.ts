// A page of the shared pieces with their states, to look at while you change them. It never ships:
// `ng build --configuration pieces`, then serve dist/pieces/browser.
import { provideZonelessChangeDetection } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideRouter, withHashLocation } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular';
import { MODAL_TABLE } from '../../app/core/modals';
import { RootComponent } from '../../app/shell';

bootstrapApplication(RootComponent, {
  providers: [
    provideZonelessChangeDetection(),
    provideIonicAngular({ mode: 'ios', useSetInputAPI: true }),
    provideRouter(
      [{ path: '**', loadComponent: () => import('./pieces-page').then((m) => m.PiecesPage) }],
      withHashLocation(),
    ),
    { provide: MODAL_TABLE, useValue: { Sheet: () => import('./pieces-sheet').then((m) => m.PiecesSheet) } },
  ],
}).catch((error: unknown) => console.error(error));
