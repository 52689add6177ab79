import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { ImageService } from '../../core/images';
import { OrgService } from '../../core/organisation';
import { PlatformService } from '../../core/platform';
import type { CategoryItem } from './content-category-resolver';

/** The items of a category as pictures in two columns. Some brands have the titles inside their pictures. */
@Component({
  selector: 'app-content-grid',
  template: `
    @for (cell of cells(); track $index) {
      <button type="button" [attr.aria-label]="cell.item.title" (click)="chosen.emit(cell.item)">
        @if (cell.picture) {
          <span class="pic"><img loading="lazy" alt="" [src]="cell.picture" /></span>
          @if (!org.isCelvaro && !org.isPindrel) {
            <b class="caption">{{ cell.item.title }}</b>
          }
        }
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      align-items: start;
      gap: var(--s3);
    }
    /* in two wide columns the tall pictures would lose their tops, and their titles with them */
    @media (width >= 600px) {
      :host(.tall) {
        grid-template-columns: repeat(auto-fill, minmax(150px, 1fr));
      }
    }
    button {
      position: relative;
      min-height: var(--touch);
      overflow-wrap: anywhere;
    }
    :host(.tall) .pic {
      height: 225px;
      aspect-ratio: auto;
    }
    :host(:not(.airy)) .caption {
      position: absolute;
      inset: auto 0 0;
      padding: var(--s8) var(--s4) var(--s3);
      border-radius: 0 0 var(--r3) var(--r3);
      background: linear-gradient(transparent, rgb(20 14 10/0.7) 60%);
      color: #fff;
      text-align: start;
    }
    :host(.airy) .pic {
      margin: 15% 15% var(--s2);
    }
  `,
  host: { class: 'grid', '[class.tall]': 'tall()', '[class.airy]': 'org.isVel9' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContentGridComponent {
  readonly list = input.required<CategoryItem[]>();
  readonly tall = input(false);
  readonly chosen = output<CategoryItem>();

  private readonly images = inject(ImageService);
  private readonly side = inject(PlatformService).width / 2;
  protected readonly org = inject(OrgService);

  protected readonly cells = computed(() =>
    this.list().map((item) => ({ item, picture: this.getResizedUrl(item.img) })),
  );

  private getResizedUrl(url?: string): string | null {
    return this.images.resizeCover({ width: this.side, height: this.side, url, coefficient: 2 });
  }
}
