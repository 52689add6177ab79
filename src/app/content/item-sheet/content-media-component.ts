import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { SafeHtmlPipe } from '../../core/html';
import type { ContentItem } from '../../core/server';
import { CustomContentService } from '../../ui/link-actions';
import { PictureSliderComponent } from '../../ui/picture-slider';

/** The top of a content sheet: the item's video, or else its pictures. */
@Component({
  selector: 'app-content-media',
  imports: [PictureSliderComponent, SafeHtmlPipe],
  template: `
    @if (videoUrl()) {
      <div class="video" [style.--ratio]="ratio()" [innerHTML]="videoUrl() | safeHtml"></div>
    } @else if (images().length && !withoutImages()) {
      <div class="pictures" [style.aspect-ratio]="ratio()"><app-picture-slider [pictures]="images()" /></div>
    }
  `,
  styles: `
    :host {
      display: block;
      min-height: var(--s5); /* without media the text still clears the sheet's handle */
    }
    .video {
      margin-top: var(--above-video, 0);
    }
    .video ::ng-deep iframe {
      display: block;
      max-width: 100%;
      margin: auto;
      border: 0;
    }
    /* its measures are those of the screen, which in a window are not the sheet's */
    .video ::ng-deep iframe[height] {
      width: 100%;
      height: auto;
      aspect-ratio: var(--ratio);
    }
    .pictures {
      overflow: hidden;
      background: var(--ground-1);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContentMediaComponent {
  readonly item = input.required<ContentItem>();
  readonly withoutImages = input(false);

  private readonly content = inject(CustomContentService);

  protected readonly videoUrl = computed(() => this.content.getVideoUrl(this.item()));
  protected readonly ratio = computed(() => this.content.getImageRatio(this.item().image_ratio));
  protected readonly images = computed(() => this.content.getImages(this.item()));
}
