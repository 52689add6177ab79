import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input, signal, type Type } from '@angular/core';
import { InlineCssComponent } from '../../core/inline-css';
import { OrgService } from '../../core/organisation';
import { StyleStateService } from '../../core/store';
import type { BalanceBlock, MainPageData } from '../data';
import type { BlockCardBase } from './block-card-base';
import { BlockCardDefaultComponent } from './block-card-default-component';
import { findBrandCard } from './brand-cards';

/** The balance card of the running brand, or the one that serves all others. */
@Component({
  selector: 'main-page-block-card',
  imports: [BlockCardDefaultComponent, NgComponentOutlet],
  template: `
    @if (brandCard(); as card) {
      <ng-container *ngComponentOutlet="card; inputs: { data: data(), block: block() }" />
    } @else if (!hasBrandCard()) {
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

  readonly data = input.required<MainPageData>();
  readonly block = input.required<BalanceBlock>();

  protected readonly brandCard = signal<Type<BlockCardBase> | undefined>(undefined);
  protected readonly hasBrandCard = signal(false);

  constructor() {
    super();
    const load = findBrandCard(inject(OrgService));
    this.hasBrandCard.set(!!load);
    load?.().then(
      (card) => this.brandCard.set(card),
      (error: unknown) => {
        console.error(error);
        this.hasBrandCard.set(false); // the balance and the code for the till matter more than the look
      },
    );
  }

  override inlineCss(): string {
    const vertical = this.style.getBlockBalanceVerticalMargin();
    const horizontal = this.style.getBlockBalanceHorizontalMargin();
    return `.element { margin: ${vertical}px ${horizontal}px; }`;
  }
}
