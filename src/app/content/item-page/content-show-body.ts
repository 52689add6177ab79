import { computed, Directive, inject, signal } from '@angular/core';
import { ImageService } from '../../core/images';
import { PlatformService } from '../../core/platform';
import { NavigationActionService } from '../../shell/actions';
import { injectPageData } from '../../shell/page-data';
import type { ContentItemTarget } from './content-item-resolver';

/** What the page shows of an item. Brands differ in the classes that act as buttons in its text. */
@Directive({ host: { '(click)': 'onCustomContentClick($event)', '[class.loaded]': 'imgWasLoad()' } })
export abstract class ContentShowBody {
  private readonly actions = inject(NavigationActionService);
  private readonly imageService = inject(ImageService);
  private readonly width = inject(PlatformService).width;

  private readonly data = injectPageData<ContentItemTarget>();
  protected readonly item = computed(() => this.data.item());
  protected readonly imgWasLoad = signal(false);
  protected readonly images = computed(() =>
    (this.item().images ?? []).flatMap(
      (url) => this.imageService.resizeCoverW({ width: this.width, url, coefficient: 2 }) ?? [],
    ),
  );

  protected abstract onCustomContentClick(tap: Event): Promise<void>;

  protected clickButton(action: string): void {
    this.actions.doAction({ action, action_param: this.item().button_action_param });
  }
}
