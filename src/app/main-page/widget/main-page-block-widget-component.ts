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

/** A widget that has not come by then is switched off, and no place is kept for it next time. */
const COMES_WITHIN_MS = 20_000;

/**
 * A place on the page for a marketing widget. That comes seconds after the page. So the place is from the beginning as
 * high as last time, or the blocks below would jump away from the guest's finger.
 */
@Component({
  selector: 'main-page-block-widget',
  template: `
    <div #place class="main-page-block-widget" [id]="containerId()" [style.min-height.px]="height()"></div>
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
    const limit = setTimeout(() => this.keepHeight(), COMES_WITHIN_MS);
    const observer = new MutationObserver(() => {
      clearTimeout(limit);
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
      clearTimeout(limit);
      observer.disconnect();
      this.close();
    });
  }

  private get heights(): Record<string, number | undefined> {
    return JSON.parse(this.settings.get('widgetHeights') ?? '{}') as Record<string, number>;
  }

  private keepHeight(height?: number): void {
    const heights = { ...this.heights, [this.block().widget_hash]: height };
    this.settings.set('widgetHeights', JSON.stringify(heights));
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
