import {
  ErrorHandler,
  inject,
  provideAppInitializer,
  provideBrowserGlobalErrorListeners,
  provideZonelessChangeDetection,
} from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideRouter, RouteReuseStrategy, withHashLocation } from '@angular/router';
import { IonicRouteStrategy, provideKit } from './app/core/kit';
import { PreviewContextService } from './app/core/environment';
import { MainComponent } from './app/main-page';
import { ShopAtStart } from './app/order/at-start';
import {
  AppErrorHandler,
  AppStartService,
  MAIN_PAGE,
  providePageScripts,
  RootComponent,
  RouteTable,
  SHOP,
} from './app/shell';

providePageScripts(window);

bootstrapApplication(RootComponent, {
  providers: [
    provideZonelessChangeDetection(),
    provideBrowserGlobalErrorListeners(),
    provideKit(),
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    provideAppInitializer(() => inject(PreviewContextService).ready()),
    provideAppInitializer(() => inject(AppStartService).canDraw),
    { provide: ErrorHandler, useClass: AppErrorHandler },
    { provide: SHOP, useExisting: ShopAtStart },
    { provide: MAIN_PAGE, useValue: MainComponent },
    provideRouter(RouteTable, withHashLocation()),
  ],
}).catch((error: unknown) => console.error(error));
