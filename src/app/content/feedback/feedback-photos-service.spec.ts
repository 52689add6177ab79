import { TestBed } from '@angular/core/testing';
import { AlertService } from '../../core/alerts';
import { ApiService } from '../../core/server';
import { FeedbackPhotosService } from './feedback-photos-service';

/** Each upload waits until the test answers it. */
function setUp() {
  const uploads: { resolve(reply: object): void; reject(failure: object): void }[] = [];
  const uploadImage = () => new Promise((resolve, reject) => uploads.push({ resolve, reject }));
  const error = vi.fn();
  vi.spyOn(URL, 'createObjectURL').mockReturnValue('blob:photo');
  TestBed.configureTestingModule({
    providers: [
      FeedbackPhotosService,
      { provide: ApiService, useValue: { uploadImage } },
      { provide: AlertService, useValue: { error } },
    ],
  });
  const photos = TestBed.inject(FeedbackPhotosService);
  const add = (count: number) => Array.from({ length: count }, () => photos.add(new Blob(['photo'])));
  return { photos, add, uploads, error };
}

describe('the photos of a rating', () => {
  it('gives photos that travel together a slot each, and waits for them also once the sheet has gone', async () => {
    const { photos, add, uploads } = setUp();
    add(2);
    const haveArrived = photos.haveArrived();
    TestBed.resetTestingModule();
    uploads[1].resolve({ imageId: 'second' });
    uploads[0].resolve({ imageId: 'first' });
    expect([await haveArrived, photos.imageIds()]).toEqual([true, ['first', 'second']]);
  });

  it('gives a freed slot to the next photo', async () => {
    const { photos, add, uploads } = setUp();
    add(3);
    photos.deletePhoto(photos.images()[1]!);
    add(1);
    for (const at of [0, 2, 3]) uploads[at].resolve({ imageId: `photo-${at}` });
    await photos.haveArrived();
    expect(photos.imageIds()).toEqual(['photo-0', 'photo-3', 'photo-2']);
  });

  it('neither waits for a photo that the guest removes, nor minds what becomes of it', async () => {
    const { photos, add, uploads, error } = setUp();
    add(2);
    const haveArrived = photos.haveArrived();
    photos.deletePhoto(photos.images()[0]!);
    uploads[1].resolve({ imageId: 'second' });
    expect(await haveArrived).toBe(true);
    uploads[0].reject({ success: false });
    await new Promise((resolve) => setTimeout(resolve));
    expect([photos.imageIds(), error.mock.calls]).toEqual([['second'], []]);
  });

  it('frees the slot of a photo that the server has not taken, and tells it the guest and whoever waits', async () => {
    const { photos, add, uploads, error } = setUp();
    add(2);
    const haveArrived = photos.haveArrived();
    uploads[0].reject({ success: false });
    uploads[1].resolve({});
    expect([await haveArrived, await photos.haveArrived()]).toEqual([false, true]);
    expect(photos.images().filter(Boolean)).toEqual([]);
    expect(error).toHaveBeenCalledOnce();
  });
});
