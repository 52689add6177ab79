import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
} from '@angular/core';
import { WidgetService } from '../../shell/widgets';
import { StyledBlock } from '../block-frame';
import type { WidgetBlock } from '../data';

/** A place on the page for a marketing widget. */
@Component({
  selector: 'main-page-block-widget',
  template: `<div class="main-page-block-widget" [id]="containerId()"></div>`,
  styles: `
    :host {
      display: block;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MainPageBlockWidgetComponent extends StyledBlock<WidgetBlock> {
  private readonly widgets = inject(WidgetService);

  /** The block's place on the page, from 0. */
  readonly index = input.required<number>();

  protected readonly containerId = computed(() => `main-page-block-widget${this.index()}`);

  constructor() {
    super();
    afterNextRender(() => this.widgets.callEmbed.next([this.block().widget_hash, this.containerId()]));
    inject(DestroyRef).onDestroy(() => this.close());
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
