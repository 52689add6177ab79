import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { LinkActionsService } from '../../ui/link-actions';
import { SliderComponent } from '../../ui/slider';
import { ContentTextComponent } from '../item/content-text-component';
import { ContentShowBody } from './content-show-body';

@Component({
  selector: 'app-rellisk-content-show',
  imports: [ContentTextComponent, SliderComponent],
  templateUrl: './content-show-body.html',
  styleUrl: './content-show-body.css',
  styles: `
    :host(:not(.loaded)) img {
      visibility: hidden;
    }
    :host .button {
      position: static; /* so narrow, it would float amid the text */
      max-width: 200px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RelliskContentShowComponent extends ContentShowBody {
  private readonly links = inject(LinkActionsService);

  protected onCustomContentClick(tap: Event): Promise<void> {
    return this.links.onRelliskContent(tap);
  }
}
