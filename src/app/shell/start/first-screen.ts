import { afterNextRender, DOCUMENT, inject, InjectionToken, Injector } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { concatMap, delay, filter, firstValueFrom, race, timer } from 'rxjs';
import { AppLoadingStateService } from '../../core/store';

/** A pause for the guest's first tap, before all else that follows the main page. */
const FIRST_SCREEN_REST_MS = 700;
/** The main page appears with its data. Any other first page may show a skeleton first, and has to be waited for. */
const SKELETON = 'app-page [aria-busy=true]';
const LOOK_MS = 100;
const MOST_LOOKS = 30;
const TO_THE_MAIN_PAGE = /^\/?(main|stub)?([?#]|$)/;

/**
 * Resolves when the first page is complete, or says that it can't be loaded, or when the guest is on the way to another
 * page. Whatever the first screen does not need waits for this.
 */
export const FIRST_SCREEN = new InjectionToken<Promise<unknown>>('the first screen is there', {
  factory: () => {
    const isCovered = inject(AppLoadingStateService).splashScreenState();
    const navigations = inject(Router).events;
    const injector = inject(Injector);
    const drawn = () => new Promise<void>((resolve) => afterNextRender(resolve, { injector }));
    const page = inject(DOCUMENT);
    const isLoading = () => !!page.querySelector(SKELETON) || page.fonts?.status === 'loading';
    // The first look comes after a pause too: a slow phone is still laying out the page, and finds the brand's fonts
    // only then.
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
