import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { InlineCssComponent } from '../../core/inline-css';
import { StyleStateService } from '../../core/store';
import type { BalanceBlock, MainPageData } from '../data';
import { BlockCardDefaultComponent } from './block-card-default-component';
import { BrandCardService } from './brand-card-service';

/** The balance card of the running brand, or the one that serves all others. */
@Component({
  selector: 'main-page-block-card',
  imports: [BlockCardDefaultComponent, NgComponentOutlet],
  template: `
    @if (brandCard(); as card) {
      <ng-container *ngComponentOutlet="card; inputs: { data: data(), block: block() }" />
    } @else if (brandCard() === null) {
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

  protected readonly brandCard = inject(BrandCardService).card;

  override inlineCss(): string {
    const vertical = this.style.getBlockBalanceVerticalMargin();
    const horizontal = this.style.getBlockBalanceHorizontalMargin();
    return `.element { margin: ${vertical}px ${horizontal}px; }`;
  }
}
