import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { GlobalWindow } from './global-window';
import { PlatformService } from './platform-service';

function onScreen(width: number, bodyHeight = 0): PlatformService {
  const page = {
    navigator: window.navigator,
    screen: { width, height: 900 },
    document: { body: { clientHeight: bodyHeight } },
  };
  TestBed.configureTestingModule({ providers: [{ provide: GlobalWindow, useValue: page }] });
  return TestBed.inject(PlatformService);
}

describe('PlatformService', () => {
  it.each([
    [1080, 0, 800, 900],
    [375, 700, 375, 700],
  ])('in a browser %i wide with a page %i high lays out for %i × %i', (screen, body, width, height) => {
    const platform = onScreen(screen, body);
    expect([platform.width, platform.height]).toEqual([width, height]);
  });

  it('does not hold up the start when the phone refuses the status bar’s colour', async () => {
    vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
    vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('android');
    const refusals = vi.spyOn(console, 'error').mockReturnValue(); // there is no status bar here to do either
    await onScreen(390).fixStatusBar('#000', true);
    expect(refusals.mock.calls.length).toBeGreaterThanOrEqual(2);
    vi.restoreAllMocks();
  });
});
