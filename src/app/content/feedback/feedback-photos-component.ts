import { ChangeDetectionStrategy, Component, type ElementRef, inject, viewChild } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { FeedbackPhotosService } from './feedback-photos-service';

/** The photos of a rating, each with its way out. A file that turns out not to be a picture leaves by itself. */
@Component({
  selector: 'app-feedback-photos',
  imports: [IonSpinner],
  template: `
    @for (photo of photos.images(); track $index) {
      @if (photo) {
        <div class="file-section" [class.chosen]="photo.imageId()">
          <img
            class="image"
            data-location="feedback-modal"
            data-block="preview-image"
            [alt]="'Фото ' + ($index + 1)"
            [src]="photo.preview"
            (error)="photos.deletePhoto(photo)"
          />
          @if (!photo.imageId()) {
            <ion-spinner name="crescent" aria-label="Загрузка" />
          }
          <button
            type="button"
            class="icon-button"
            [attr.aria-label]="'Убрать фото ' + ($index + 1)"
            (click)="photos.deletePhoto(photo)"
          >
            <span><i class="app-icon-minus" style="--size: 16px" aria-hidden="true"></i></span>
          </button>
        </div>
      }
    }
    <input
      #file
      id="feedbackFileInput"
      type="file"
      accept="image/*"
      hidden
      data-location="feedback-modal"
      data-input="image-feedback"
      (change)="fileChangeHandler(file)"
    />
  `,
  styleUrl: './feedback-photos-component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FeedbackPhotosComponent {
  protected readonly photos = inject(FeedbackPhotosService);
  private readonly file = viewChild.required<ElementRef<HTMLInputElement>>('file');

  onAddPhotoClick(): Promise<void> {
    return this.photos.onAddPhotoClick(() => this.file().nativeElement.click());
  }

  protected fileChangeHandler(input: HTMLInputElement): void {
    const file = input.files?.[0];
    if (file) this.photos.add(file);
    input.value = ''; // or the same file could not be chosen again
  }
}
