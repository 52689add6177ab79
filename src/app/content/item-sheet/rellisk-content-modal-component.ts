import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { LinkActionsService } from '../../ui/link-actions';
import { ContentTextComponent } from '../item/content-text-component';
import { ContentMediaComponent } from './content-media-component';
import { ContentModalBody } from './content-modal-body';

@Component({
  selector: 'kvr-rellisk-content-modal',
  imports: [ContentMediaComponent, ContentTextComponent],
  template: `
    <app-content-media style="--above-video: 25px" [item]="item()" />
    <app-content-text [item]="item()" />
    @if (hasButton()) {
      <footer class="foot">
        <button id="content-button" type="button" class="button main" (click)="clickButtonEvent.emit()">
          {{ item().button_text }}
        </button>
      </footer>
    }
  `,
  styleUrl: './content-modal-body.css',
  styles: `
    .button.main {
      width: auto;
      min-width: 200px;
      margin: auto;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RelliskContentModalComponent extends ContentModalBody {
  private readonly links = inject(LinkActionsService);

  protected onCustomContentClick(tap: Event): Promise<void> {
    return this.links.onRelliskContent(tap);
  }
}
