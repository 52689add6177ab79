import { LocationStrategy } from '@angular/common';
import { type EnvironmentProviders, inject, type Provider } from '@angular/core';
import { provideRouter, type Route, Router, withRouterConfig } from '@angular/router';
import { type Area, AREAS, AreasService } from '../../core/areas';
import { PageLocationStrategy } from '../back-button/overlay-history-service';

/** Joins the records of the areas into one app. */
export function provideAreas(areas: readonly Area[]): (Provider | EnvironmentProviders)[] {
  const pages = areas.flatMap((area) => area.pages?.map((page) => enteredThrough(area, page)) ?? []);
  return [
    { provide: AREAS, useValue: areas },
    areas.flatMap((area) => area.providers ?? []),
    provideRouter(
      [
        ...pages,
        { path: '', pathMatch: 'full', redirectTo: 'main' },
        { path: '**', redirectTo: leadElsewhere },
      ],
      // When a page can't open, it has told the guest why. Whoever has sent them there gets `false`, not an error.
      withRouterConfig({ resolveNavigationPromiseOnError: true }),
    ),
    { provide: LocationStrategy, useClass: PageLocationStrategy },
  ];
}

/** At the start an unknown address opens the main page. Later it is an error, and the guest stays on their page. */
function leadElsewhere(): string {
  if (inject(Router).lastSuccessfulNavigation()) throw new Error('No page has this address');
  return 'main';
}

/** The router calls `canMatch` before guards and resolvers, so they find the texts and the order in place. */
function enteredThrough(area: Area, page: Route): Route {
  const { loadComponent } = page;
  if (!loadComponent) return page;
  const enter = async () => {
    await inject(AreasService).enter(area, async () => loadComponent());
    return true;
  };
  return { ...page, canMatch: [enter] };
}
