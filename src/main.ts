import { inject, provideAppInitializer, provideZonelessChangeDetection } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideRouter, RouteReuseStrategy, withHashLocation } from '@angular/router';
import { IonicRouteStrategy, provideIonicAngular } from '@ionic/angular';
import { PreviewContextService } from './app/core/environment';
import { RootComponent, RouteTable } from './app/shell';

bootstrapApplication(RootComponent, {
  providers: [
    provideZonelessChangeDetection(),
    provideAppInitializer(() => inject(PreviewContextService).ready()),
    provideIonicAngular({ mode: 'ios', useSetInputAPI: true }),
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    provideRouter(RouteTable, withHashLocation()),
  ],
}).catch((error: unknown) => console.error(error));
