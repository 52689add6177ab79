import { Capacitor } from '@capacitor/core';
import { SplashScreen } from '@capacitor/splash-screen';

// A browser has no splash screen; asking it would only load the plugin's empty web part.
const onDevice = (call: () => Promise<void>): void => {
  if (Capacitor.isNativePlatform()) call().catch((error: unknown) => console.error(error));
};

/** Keeps the splash screen up until it is hidden. */
export const showSplashScreen = (): void => onDevice(() => SplashScreen.show({ autoHide: false }));

export const hideSplashScreen = (): void => onDevice(() => SplashScreen.hide());
