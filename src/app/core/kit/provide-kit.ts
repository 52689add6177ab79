import {
  type EnvironmentProviders,
  inject,
  makeEnvironmentProviders,
  provideAppInitializer,
  DOCUMENT,
} from '@angular/core';
import {
  AngularDelegate,
  ConfigToken,
  NavController as KitNavController,
  provideComponentInputBinding,
} from '@ionic/angular/common';
import { initialize } from '@ionic/core/components';
import { NavController } from './nav-controller';
import { ignoreSecondTaps } from './second-tap';
import { bringBackTranslatedTexts } from './translated-texts';

/** Sets up the controls kit as its own `provideIonicAngular` does, which would bring every control that any page uses. */
export function provideKit(): EnvironmentProviders {
  const config = {
    mode: 'ios',
    useSetInputAPI: true,
    animated: !matchMedia('(prefers-reduced-motion: reduce)').matches,
  } as const;
  return makeEnvironmentProviders([
    { provide: ConfigToken, useValue: config },
    provideAppInitializer(() => {
      inject(DOCUMENT).documentElement.classList.add('ion-ce'); // the kit's styles hide its elements without it
      initialize(config);
      ignoreSecondTaps();
      bringBackTranslatedTexts();
    }),
    provideComponentInputBinding(),
    { provide: KitNavController, useExisting: NavController },
    AngularDelegate,
  ]);
}
