import { TestBed } from '@angular/core/testing';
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
});
