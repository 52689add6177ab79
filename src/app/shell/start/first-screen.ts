import { afterNextRender, DOCUMENT, inject, InjectionToken, Injector } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { concatMap, delay, filter, firstValueFrom, race, timer } from 'rxjs';
import { AppLoadingStateService } from '../../core/store';

/** The guest's first tap goes before everything that comes in the wake of the main page. */
const FIRST_SCREEN_REST_MS = 700;
/** Only the main page comes out with its data; another first page shows a skeleton, which is waited out. */
const SKELETON = 'app-page [aria-busy=true]';
const LOOK_MS = 100;
const MOST_LOOKS = 30;
const TO_THE_MAIN_PAGE = /^\/?(main|stub)?([?#]|$)/;

/**
 * Resolves when the first page has come to rest, even if only to say that it could not be loaded, or as soon as the guest
 * is on the way to another page: whatever the first screen does not need waits for it.
 */
export const FIRST_SCREEN = new InjectionToken<Promise<unknown>>('the first screen is there', {
  factory: () => {
    const isCovered = inject(AppLoadingStateService).splashScreenState();
    const navigations = inject(Router).events;
    const injector = inject(Injector);
    const drawn = () => new Promise<void>((resolve) => afterNextRender(resolve, { injector }));
    const page = inject(DOCUMENT);
    const isLoading = () => !!page.querySelector(SKELETON) || page.fonts?.status === 'loading';
    // Also the first look comes after a pause: a slow phone is still laying the page out, and finds a brand's fonts only then.
    const filled = async () => {
      let looks = 0;
      do await firstValueFrom(timer(LOOK_MS));
      while (++looks < MOST_LOOKS && isLoading());
    };
    return firstValueFrom(
      race(
        isCovered.pipe(
          filter((covered) => !covered),
          concatMap(drawn),
          concatMap(filled),
          delay(FIRST_SCREEN_REST_MS),
        ),
        navigations.pipe(
          filter(
            (event) => event instanceof NavigationStart && event.id > 1 && !TO_THE_MAIN_PAGE.test(event.url),
          ),
        ),
      ),
    );
  },
});
