import { DestroyRef, inject, Injectable, type Signal, signal } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { CameraService } from '../../core/camera';
import { PlatformService } from '../../core/platform';
import { ApiService } from '../../core/server';
import { VariablesStateService } from '../../core/texts';

const SLOTS = 5;

export interface Photo {
  readonly preview: string;
  /** What the server calls it; nothing while it is on its way. */
  readonly imageId: Signal<string | undefined>;
}

/** The photos of one rating. Each takes the first free slot as soon as it is picked, and is uploaded at once. */
@Injectable()
export class FeedbackPhotosService {
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly camera = inject(CameraService);
  private readonly platform = inject(PlatformService);
  private readonly texts = inject(VariablesStateService);

  private readonly slots = signal<readonly (Photo | null)[]>(Array.from({ length: SLOTS }, () => null));
  private readonly uploads = new Map<Photo, Promise<void>>();

  readonly images = this.slots.asReadonly();

  constructor() {
    // Only the previews go: a rating that was sent may still be waiting for its photos.
    inject(DestroyRef).onDestroy(() =>
      this.slots().forEach((photo) => photo && URL.revokeObjectURL(photo.preview)),
    );
  }

  /** A browser has no camera to offer, and its library is the file chooser, which hands its file to `add`. */
  async onAddPhotoClick(openFileChooser: () => void): Promise<void> {
    if (!this.slots().includes(null)) return this.sayFull();
    const isPhone = this.platform.isNativePlatform();
    await this.alerts.choose({
      header: this.text('header'),
      firstText: this.text('chooseImg'),
      secondText: this.text('takePhoto'),
      firstFunction: isPhone ? () => this.addFromPhone(this.camera.chooseFromGallery()) : openFileChooser,
      secondFunction: isPhone ? () => this.addFromPhone(this.camera.takePhoto()) : undefined,
      firstStyle: 'my-custom-class-gallery',
      secondStyle: 'my-custom-class-camera',
      thirdStyle: 'my-custom-class-back-button',
    });
  }

  add(picture: Blob): void {
    const free = this.slots().indexOf(null);
    if (free < 0) return void this.sayFull();
    const photo = { preview: URL.createObjectURL(picture), imageId: signal<string | undefined>(undefined) };
    this.slots.update((slots) => slots.map((slot, at) => (at === free ? photo : slot)));
    const upload = this.uploadToBackend(picture);
    this.uploads.set(
      photo,
      upload.then((id) => (id ? photo.imageId.set(id) : this.deletePhoto(photo))),
    );
  }

  deletePhoto(photo: Photo): void {
    URL.revokeObjectURL(photo.preview);
    this.uploads.delete(photo);
    this.slots.update((slots) => slots.map((slot) => (slot === photo ? null : slot)));
  }

  /** In the order of the slots, once the photos that are on their way have arrived. */
  async imageIds(): Promise<string[]> {
    while (this.slots().some((photo) => photo && !photo.imageId())) await Promise.all(this.uploads.values());
    return this.slots().flatMap((photo) => photo?.imageId() ?? []);
  }

  private addFromPhone(picture: Promise<Blob>): void {
    picture.then(
      (blob) => this.add(blob),
      () => console.log('Camera plugin error or cancel'),
    );
  }

  private async uploadToBackend(picture: Blob): Promise<string | undefined> {
    const form = new FormData();
    form.append('image', picture, 'blob'); // what the guest calls the file is not for the server
    try {
      return (await this.api.uploadImage(form)).imageId;
    } catch {
      void this.alerts.error(this.text('loadPhotoError'));
      return undefined;
    }
  }

  private async sayFull(): Promise<void> {
    await this.alerts.alert('', this.text('maxPhotoError'));
  }

  private text(name: string): string {
    return this.texts.getVariable(`modal.feedbackAdd.alertPhoto.${name}`);
  }
}
