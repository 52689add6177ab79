import { computed, Directive, input, output } from '@angular/core';
import { InlineCssComponent } from '../../core/inline-css';
import type { ContentItem } from '../../core/server';

/** What the sheet shows of an item. Brands differ in its button, and in the classes that act as buttons in its text. */
@Directive({ host: { '(click)': 'onCustomContentClick($event)' } })
export abstract class ContentModalBody extends InlineCssComponent {
  readonly item = input.required<ContentItem>();
  readonly clickButtonEvent = output();

  protected readonly hasButton = computed(() => !!this.item().button_text && !!this.item().button_action);

  protected abstract onCustomContentClick(tap: Event): Promise<void>;

  inlineCss(): string | undefined {
    return this.item().custom_css;
  }
}
