import { TestBed } from '@angular/core/testing';
import { PlatformService } from '../platform/platform-service';
import { ImageService } from './image-service';

describe('ImageService', () => {
  const url = 'https://cdn/a b.png';
  let images: ImageService;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [{ provide: PlatformService, useValue: { width: 390, height: 844 } }],
    });
    images = TestBed.inject(ImageService);
  });

  it.each<[string, (service: ImageService) => string | null, string]>([
    ['cover', (s) => s.resizeCover({ width: 200, height: 100, url, coefficient: 2 }), '400x200'],
    ['low density', (s) => s.resizeCover({ width: 187.5, height: 100, url, coefficient: 0.5 }), '188x100'],
    ['format', (s) => s.resizeCover({ width: 1, height: 1, url, format: 'jpg' }), '1x1.jpg'],
    [
      'less than the screen',
      (s) => s.resizeContain({ width: -40, height: 0, url, coefficient: 2 }),
      '700x1688,fit',
    ],
    ['by width', (s) => s.resizeCoverW({ width: 100, url }), '100x0'],
    ['by height', (s) => s.resizeCoverH({ height: 100, url }), '0x100'],
  ])('asks the proxy for the size on the screen: %s', (_, ask, size) => {
    expect(ask(images)).toBe(`${images.proxyUrl}/${size}/${url}`);
  });

  it('gives no address without a picture', () => {
    expect(images.resizeCover({ width: 1, height: 1, url: '' })).toBeNull();
    expect(images.resizeCoverW({ width: 1, url: undefined })).toBeNull();
  });
});
