import {
  computed,
  DestroyRef,
  inject,
  Injectable,
  type Signal,
  signal,
  type WritableSignal,
} from '@angular/core';
import { firstValueFrom, Subject } from 'rxjs';
import { AlertService } from '../../core/alerts';
import { CameraService } from '../../core/camera';
import { PlatformService } from '../../core/platform';
import { ApiService } from '../../core/server';
import { VariablesStateService } from '../../core/texts';

const SLOTS = 5;
const NO_ACCESS = 'Разрешите приложению доступ к камере и фотографиям в настройках телефона.';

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
  private readonly isUploading = computed(() => this.slots().some((photo) => photo && !photo.imageId()));
  /** A photo has arrived, or left. */
  private readonly settled = new Subject<void>();
  private failures = 0;

  readonly images = this.slots.asReadonly();

  constructor() {
    // Only the previews go: a rating that was sent may still be waiting for its photos.
    inject(DestroyRef).onDestroy(() =>
      this.slots().forEach((photo) => photo && URL.revokeObjectURL(photo.preview)),
    );
  }

  /** A browser's own file chooser offers the camera, too. It hands its file to `add`. */
  async onAddPhotoClick(openFileChooser: () => void): Promise<void> {
    if (!this.slots().includes(null)) return this.sayFull();
    if (!this.platform.isNativePlatform()) return openFileChooser();
    await this.alerts.choose({
      header: this.text('header'),
      firstText: this.text('chooseImg'),
      secondText: this.text('takePhoto'),
      firstFunction: () => this.addFromPhone(this.camera.chooseFromGallery()),
      secondFunction: () => this.addFromPhone(this.camera.takePhoto()),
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
    void this.upload(picture, photo);
  }

  deletePhoto(photo: Photo): void {
    URL.revokeObjectURL(photo.preview);
    this.slots.update((slots) => slots.map((slot) => (slot === photo ? null : slot)));
    this.settled.next();
  }

  /** Waits for the photos that are on their way. False when one of them has failed, and so left its slot. */
  async haveArrived(): Promise<boolean> {
    const { failures } = this;
    while (this.isUploading()) await firstValueFrom(this.settled);
    return this.failures === failures;
  }

  /** In the order of the slots. */
  imageIds(): string[] {
    return this.slots().flatMap((photo) => photo?.imageId() ?? []);
  }

  private addFromPhone(picture: Promise<Blob>): void {
    picture.then(
      (blob) => this.add(blob),
      (failure) => {
        console.log('Camera plugin error or cancel');
        if (this.camera.lacksAccess(failure)) void this.alerts.alert('', NO_ACCESS);
      },
    );
  }

  private async upload(picture: Blob, photo: Photo & { imageId: WritableSignal<unknown> }): Promise<void> {
    const isWanted = () => this.slots().includes(photo); // until the guest removes it
    const form = new FormData();
    form.append('image', picture, 'blob'); // what the guest calls the file is not for the server
    let imageId: string | undefined;
    try {
      ({ imageId } = await this.api.uploadImage(form));
    } catch {
      if (isWanted()) void this.alerts.error(this.text('loadPhotoError'));
    }
    if (!isWanted()) return;
    if (!imageId) {
      this.failures++;
      return this.deletePhoto(photo);
    }
    photo.imageId.set(imageId);
    this.settled.next();
  }

  private async sayFull(): Promise<void> {
    await this.alerts.alert('', this.text('maxPhotoError'));
  }

  private text(name: string): string {
    return this.texts.getVariable(`modal.feedbackAdd.alertPhoto.${name}`);
  }
}
