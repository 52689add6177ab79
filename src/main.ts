import {
  ErrorHandler,
  inject,
  Injector,
  provideAppInitializer,
  provideBrowserGlobalErrorListeners,
  provideZonelessChangeDetection,
} from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { RouteReuseStrategy } from '@angular/router';
import { IonicRouteStrategy, provideKit } from './app/core/kit';
import { PreviewContextService } from './app/core/environment';
import { SHELL_AREA } from './app/shell/area';
import { UI_AREA } from './app/ui/area';
import { ORDER_AREA } from './app/order/area';
import { AUTH_AREA } from './app/auth/area';
import { PLACES_AREA } from './app/places/area';
import { MAIN_PAGE_AREA } from './app/main-page/area';
import { BrandCardService } from './app/main-page/balance-card';
import { SHOP_AREA } from './app/shop/area';
import { CHECKOUT_AREA } from './app/checkout/area';
import { PROFILE_AREA } from './app/profile/area';
import { REWARDS_AREA } from './app/rewards/area';
import { CONTENT_AREA } from './app/content/area';
import { BRAND_CARDS_AREA } from './app/brand-cards/area';
import { BRAND_PROFILES_AREA } from './app/brand-profiles/area';
import {
  AppErrorHandler,
  AppStartService,
  provideAreas,
  providePageScripts,
  RootComponent,
} from './app/shell';

providePageScripts(window);

bootstrapApplication(RootComponent, {
  providers: [
    provideZonelessChangeDetection(),
    provideBrowserGlobalErrorListeners(),
    provideKit(),
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    provideAppInitializer(() => inject(PreviewContextService).ready()),
    provideAppInitializer(async () => {
      const injector = inject(Injector);
      await inject(AppStartService).canDraw;
      injector.get(BrandCardService); // a brand's card is asked for behind the first question, and before the drawing
    }),
    { provide: ErrorHandler, useClass: AppErrorHandler },
    provideAreas([
      SHELL_AREA,
      UI_AREA,
      ORDER_AREA,
      AUTH_AREA,
      PLACES_AREA,
      MAIN_PAGE_AREA,
      SHOP_AREA,
      CHECKOUT_AREA,
      PROFILE_AREA,
      REWARDS_AREA,
      CONTENT_AREA,
      BRAND_CARDS_AREA,
      BRAND_PROFILES_AREA,
    ]),
  ],
}).catch((error: unknown) => console.error(error));
