import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  linkedSignal,
  ViewEncapsulation,
} from '@angular/core';
import { ImageService, loadMoreIcons } from '../../core/images';
import { PlatformService } from '../../core/platform';
import type { MenuItem } from '../../core/server';
import { type StyleState, StyleStateService } from '../../core/store';
import { VarTextPipe } from '../../core/texts';
import { NavigationActionService } from '../actions';
import { MetricaIdDirective } from '../analytics';
import { LeftMenuService } from './left-menu-service';
import { NavigationStateService } from './navigation-state-service';

const LOGO_SIZE = 150;
/** On iOS the next page opens when the menu has closed: together they would both jerk. */
const IOS_PAUSE_MS = 300;

/** The menu that slides in from the start edge. */
@Component({
  selector: 'app-left-menu',
  imports: [MetricaIdDirective, VarTextPipe],
  templateUrl: './left-menu-component.html',
  styleUrl: './left-menu-component.css',
  encapsulation: ViewEncapsulation.None, // the brand's own CSS uses these classes and must win
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LeftMenuComponent {
  private readonly styles = inject(StyleStateService);
  private readonly images = inject(ImageService);
  private readonly platform = inject(PlatformService);
  private readonly menu = inject(LeftMenuService);
  private readonly actions = inject(NavigationActionService);

  protected readonly menus = inject(NavigationStateService);
  /** The first style that has a logo stays. */
  protected readonly style = linkedSignal<StyleState, StyleState>({
    source: () => this.styles.getStyleStateInstance(),
    computation: (style, before) => (before?.value.sideMenuLogoImage ? before.value : style),
  });
  protected readonly logo = computed(() => {
    const url = this.style().sideMenuLogoImage;
    const address = this.images.resizeContain({ url, width: LOGO_SIZE, height: LOGO_SIZE, coefficient: 2 });
    return address && `url("${address}")`;
  });

  private isLeaving = false;

  constructor() {
    loadMoreIcons();
    afterNextRender(() => this.menu.setDrawn());
  }

  protected async open({ action, action_param, title }: MenuItem): Promise<void> {
    if (this.isLeaving) return; // a second tap while the menu closes
    await this.actions.doActionAfter(() => this.close(), { action, action_param, title });
  }

  private async close(): Promise<void> {
    this.isLeaving = true;
    await this.menu.close();
    this.isLeaving = false;
    if (this.platform.isIos) await new Promise((resolve) => setTimeout(resolve, IOS_PAUSE_MS));
  }
}
