import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  linkedSignal,
  viewChild,
} from '@angular/core';
import { SettingsService } from '../../core/storage';
import { WidgetService } from '../../shell/widgets';
import { StyledBlock } from '../block-frame';
import type { WidgetBlock } from '../data';

/**
 * A place on the page for a marketing widget. That comes seconds after the page. So the place is from the beginning as
 * high as last time, or the blocks below would jump away from the guest's finger. Once the café has switched the widget
 * off, the next visit keeps no place for it.
 */
@Component({
  selector: 'main-page-block-widget',
  template: `
    <div
      #place
      class="main-page-block-widget"
      [id]="containerId()"
      [style.min-height.px]="height()"
      (ecom-widget-is-off)="keepHeight()"
    ></div>
  `,
  styles: `
    :host {
      display: block;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MainPageBlockWidgetComponent extends StyledBlock<WidgetBlock> {
  private readonly widgets = inject(WidgetService);
  private readonly settings = inject(SettingsService);
  private readonly place = viewChild.required<ElementRef<HTMLElement>>('place');

  /** The block's place on the page, from 0. */
  readonly index = input.required<number>();

  protected readonly containerId = computed(() => `main-page-block-widget${this.index()}`);

  /** Until the widget has one of its own. */
  protected readonly height = linkedSignal(() => this.heights[this.block().widget_hash]);

  constructor() {
    super();
    const observer = new MutationObserver(() => {
      observer.disconnect();
      const height = this.place().nativeElement.firstElementChild?.clientHeight;
      if (!height) return; // the guest is on another page
      this.height.set(0);
      this.keepHeight(height);
    });
    afterNextRender(() => {
      observer.observe(this.place().nativeElement, { childList: true });
      this.widgets.callEmbed.next([this.block().widget_hash, this.containerId()]);
    });
    inject(DestroyRef).onDestroy(() => {
      observer.disconnect();
      this.close();
    });
  }

  protected keepHeight(height?: number): void {
    const heights = { ...this.heights, [this.block().widget_hash]: height };
    this.settings.set('widgetHeights', JSON.stringify(heights));
  }

  private get heights(): Record<string, number | undefined> {
    return JSON.parse(this.settings.get('widgetHeights') ?? '{}') as Record<string, number>;
  }

  private close(): void {
    try {
      this.widgets.close(this.block().widget_hash);
    } catch {
      // the runtime of the widgets has never come, so there is nothing to close
    }
  }

  protected override blockCss(): string {
    return '';
  }
}
