import {
  ChangeDetectionStrategy,
  Component,
  type ComponentRef,
  createComponent,
  DOCUMENT,
  effect,
  EnvironmentInjector,
  inject,
  input,
  untracked,
  viewChild,
  ViewContainerRef,
} from '@angular/core';
import { InlineCssComponent } from '../../core/inline-css';
import { StyleStateService } from '../../core/store';
import type { BalanceBlock, MainPageData } from '../data';
import { BlockCardDefaultComponent } from './block-card-default-component';
import { BrandCardService, type OwnCard } from './brand-card-service';

/** The balance card of the running brand, or the one that serves all others. */
@Component({
  selector: 'main-page-block-card',
  imports: [BlockCardDefaultComponent],
  template: `
    <ng-container #place />
    @if (brandCard() === null) {
      <block-card-default [data]="data()" [block]="block()" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MainPageBlockCardComponent extends InlineCssComponent {
  private readonly style = inject(StyleStateService);
  private readonly page = inject(DOCUMENT);
  private readonly environmentInjector = inject(EnvironmentInjector);

  readonly data = input.required<MainPageData>();
  readonly block = input.required<BalanceBlock>();

  protected readonly brandCard = inject(BrandCardService).card;
  private readonly place = viewChild.required('place', { read: ViewContainerRef });

  constructor() {
    super();
    let drawn: ComponentRef<unknown> | undefined;
    effect(() => {
      const card = this.brandCard();
      if (!card) return;
      drawn ??= untracked(() => this.draw(card));
      const inputs = { ...card.inputs, data: this.data(), block: this.block() };
      for (const [name, value] of Object.entries(inputs)) drawn.setInput(name, value);
    });
  }

  override inlineCss(): string {
    const vertical = this.style.getBlockBalanceVerticalMargin();
    const horizontal = this.style.getBlockBalanceHorizontalMargin();
    return `.element { margin: ${vertical}px ${horizontal}px; }`;
  }

  /** No template can do this: one component draws many brands' cards, each in an element of its own name. */
  private draw({ selector, component }: OwnCard): ComponentRef<unknown> {
    const hostElement = this.page.createElement(selector);
    const card = createComponent(component, { environmentInjector: this.environmentInjector, hostElement });
    this.place().insert(card.hostView);
    return card;
  }
}
