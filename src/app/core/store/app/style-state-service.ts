import { Injectable } from '@angular/core';
import { StateFacade } from '../state-facade';
import { StyleActions, StyleState } from './style-state';

@Injectable({ providedIn: 'root' })
export class StyleStateService extends StateFacade<StyleState> {
  readonly styleState$ = this.select((style) => style);

  constructor() {
    super(StyleState);
  }

  setStyle(style?: Partial<StyleState>): void {
    void this.dispatch(new StyleActions.SetStyle(style));
  }

  getStyleStateInstance(): StyleState {
    return this.record();
  }

  getBottomMenu(): Record<string, unknown> {
    return this.get('bottomMenu');
  }

  getNavBackgroundColor(): string | undefined {
    return this.get('navBackgroundColor');
  }

  getElementBackgroundColor(): string {
    return this.get('elementBackgroundColor');
  }

  getElementTextColor(): string {
    return this.get('elementTextColor');
  }

  getSideMenuLogoImage(): string {
    return this.get('sideMenuLogoImage');
  }

  getBlockBalanceHorizontalMargin(): number {
    return this.get('blockBalanceHorizontalMargin');
  }

  getBlockBalanceVerticalMargin(): number {
    return this.get('blockBalanceVerticalMargin');
  }

  /** Width to height of product images. */
  getContentImageRateProduct(): number {
    return this.get('contentImageRateProduct');
  }

  getMainMenuButtonsOpacity(): number | undefined {
    return this.get('mainMenuButtonsOpacity');
  }

  getNotBalanceBlockHorizontalMargin(): number | undefined {
    return this.get('notBalanceBlockHorizontalMargin');
  }

  getNotBalanceBlockVerticalMargin(): number | undefined {
    return this.get('notBalanceBlockVerticalMargin');
  }
}
