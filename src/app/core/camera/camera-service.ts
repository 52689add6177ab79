import { Injectable } from '@angular/core';
import { Camera, CameraErrorCode, type MediaResult } from '@capacitor/camera';

const PICTURE = { quality: 100, targetWidth: 640, targetHeight: 640, editable: 'no' } as const;
const NO_ACCESS: unknown[] = [
  CameraErrorCode.CameraPermissionDenied,
  CameraErrorCode.GalleryPermissionDenied,
];

/** Takes a photo or lets the guest choose one, scaled down for sending. Both fail when the guest cancels. */
@Injectable({ providedIn: 'root' })
export class CameraService {
  async takePhoto(): Promise<Blob> {
    return read(await Camera.takePhoto({ ...PICTURE, saveToGallery: false }));
  }

  async chooseFromGallery(): Promise<Blob> {
    return read((await Camera.chooseFromGallery(PICTURE)).results.at(0));
  }

  /**
   * Whether it failed because the guest has not allowed the camera or the photos. The phone asks for that only once.
   */
  lacksAccess(failure: unknown): boolean {
    return NO_ACCESS.includes((failure as { code?: string } | null)?.code);
  }
}

async function read(photo: MediaResult | undefined): Promise<Blob> {
  if (!photo?.webPath) throw new Error('No photo was taken');
  return (await fetch(photo.webPath)).blob();
}
