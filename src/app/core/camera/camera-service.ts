import { Injectable } from '@angular/core';
import { Camera, type MediaResult } from '@capacitor/camera';

const PICTURE = { quality: 100, targetWidth: 640, targetHeight: 640, editable: 'no' } as const;

/** A phone's photos, scaled down for sending. Both ways fail when the guest backs out. */
@Injectable({ providedIn: 'root' })
export class CameraService {
  async takePhoto(): Promise<Blob> {
    return read(await Camera.takePhoto({ ...PICTURE, saveToGallery: false }));
  }

  async chooseFromGallery(): Promise<Blob> {
    return read((await Camera.chooseFromGallery(PICTURE)).results.at(0));
  }
}

async function read(photo: MediaResult | undefined): Promise<Blob> {
  if (!photo?.webPath) throw new Error('No photo was taken');
  return (await fetch(photo.webPath)).blob();
}
