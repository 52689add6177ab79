import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import { ImageService } from '../../core/images';
import { PlatformService } from '../../core/platform';
import { LibraryFunctionService } from '../../core/product';
import type { PushMessage } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { NavigationActionService } from '../../shell/actions';
import { DatexPipe } from '../../ui/dates';
import { LinkyTextExtPipe } from '../../ui/links';
import { formatDateAsWord, readPhotos } from './message-list';

/** One message under its date: the brand's at the left, the buyer's own rating at the right. */
@Component({
  selector: 'app-message-item',
  imports: [DatexPipe, LinkyTextExtPipe, VarTextPipe],
  templateUrl: './message-item-component.html',
  styleUrl: './message-item-component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MessageItemComponent {
  readonly message = input.required<PushMessage>();
  /** Its button has led elsewhere. */
  readonly emitCloseModal = output();

  private readonly actions = inject(NavigationActionService);
  private readonly images = inject(ImageService);
  private readonly sizes = inject(LibraryFunctionService);
  private readonly platform = inject(PlatformService);

  protected readonly showFullImg = signal(false);
  protected readonly day = computed(() => formatDateAsWord(this.message().created_at));
  protected readonly stars = computed(() => [1, 2, 3, 4, 5].find((n) => n === Number(this.message().rating)));
  protected readonly image_url = computed(() =>
    this.images.resizeCoverH({ height: this.platform.width / 4, url: this.message().push_image_url }),
  );
  protected readonly photos = computed(() =>
    readPhotos(this.message().images).map(({ src, width, height }) => {
      const size = this.showFullImg() ? { width, height } : this.sizes.getCorrectgabarites(width, height);
      return this.images.resizeCover({ ...size, url: src });
    }),
  );

  protected clickButton(action: string): void {
    const { push_button_action_params: action_param, push_button_title: title } = this.message();
    this.actions.doAction({ action, action_param, title });
    this.emitCloseModal.emit();
  }
}
