import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DOCUMENT,
  inject,
  input,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ModalCtrlService } from '../../core/modals';
import { NavigationActionCode, PlatformService } from '../../core/platform';
import type { MenuItem } from '../../core/server';
import { CartState, Store, StyleStateService } from '../../core/store';
import { NavigationActionService } from '../actions';
import { MetricaIdDirective } from '../analytics';
import { NavigationStateService } from './navigation-state-service';

/** Of the screen's height. With a keyboard even a tall phone has less for the page, without one even a low phone has more. */
const ABOVE_KEYBOARD = 0.6;
const ICON_LAYOUTS: Record<string, string> = { left: 'icon-end', only: 'label-hide' };

/** The tabs at the foot of most pages. */
@Component({
  selector: 'app-bottom-menu',
  imports: [MetricaIdDirective],
  templateUrl: './bottom-menu-component.html',
  styleUrl: './bottom-menu-component.css',
  encapsulation: ViewEncapsulation.None, // the brand's own CSS uses these classes and must win
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '(window:keyboardWillShow)': 'isKeyboardShown.set(true)',
    '(window:keyboardDidHide)': 'isKeyboardShown.set(false)',
    '(window:resize)': 'lookForKeyboard()',
  },
})
export class BottomMenuComponent {
  private readonly page = inject(DOCUMENT);
  private readonly platform = inject(PlatformService);
  private readonly actions = inject(NavigationActionService);
  private readonly modals = inject(ModalCtrlService);
  private readonly style = inject(StyleStateService);
  private readonly menus = inject(NavigationStateService);
  private readonly route = inject(ActivatedRoute, { optional: true });
  private readonly states = inject(Store);

  /** The action code that leads to the page which shows the menu. */
  readonly action = input<string>();

  protected readonly isKeyboardShown = signal(false);
  protected readonly items = computed(() => this.menus.bottomMenuItems);
  protected readonly iconLayout = computed(
    () => ICON_LAYOUTS[String(this.style.getBottomMenu()['icon_type'])] ?? 'icon-top',
  );
  /** The brand's own picture for an item. There is one for all items that ask for it; the last one wins. */
  protected readonly unusual = computed(() =>
    this.items()
      .filter((item) => item.is_unusual_icon && item.unusual_img)
      .at(-1),
  );
  /**
   * The item that leads to the page which shows the menu. Of several, the one of the showcase, or of the category of
   * articles, that is open.
   */
  protected readonly current = computed(() => {
    const page = this.action();
    const { CATALOG, SHOP } = NavigationActionCode;
    const leadsHere = ({ action, is_unusual_icon }: MenuItem) =>
      !is_unusual_icon && (action === page || (action === CATALOG && page === SHOP));
    const items = this.items().filter(leadsHere);
    const open =
      page === SHOP ? this.states.field(CartState, 'showCaseIdFromBtn') : this.route?.snapshot.params['id'];
    const isOpen = ({ action_param }: MenuItem) => String(action_param ?? '') === (open ?? '');
    return items.length > 1 ? items.find(isOpen) : items[0];
  });
  protected readonly unusualBottom = computed(() =>
    placesUnusualIcon(this.style.getStyleStateInstance().customCss ?? '') ? 'auto!important' : '10px',
  );

  /** A browser tells of no keyboard: it only makes the page lower while the guest types. */
  protected readonly lookForKeyboard = (): void => {
    if (this.platform.isNativePlatform()) return;
    const { innerHeight, screen } = this.page.defaultView!;
    const isTyping = !!this.page.activeElement?.matches('input, textarea');
    const isShown = isTyping && innerHeight < screen.height * ABOVE_KEYBOARD;
    this.isKeyboardShown.set(isShown);
    // The tap that ends the typing is over by its click: nothing moves away under the finger.
    if (isShown) this.page.addEventListener('click', this.lookForKeyboard, { once: true });
  };

  protected open(tapped: MenuItem): void {
    const { action, action_param, title } = (tapped.is_unusual_icon && this.unusual()) || tapped;
    if (action === NavigationActionCode.CONTENT_ITEM) {
      const itemId = action_param ?? undefined;
      void this.modals.openModal('ContentShowModal', { cssClass: 'auto-height' }, { itemId });
    } else {
      this.actions.doAction({ action, action_param, title });
    }
  }
}

/** Whether the brand's own CSS says where the picture stands. */
function placesUnusualIcon(css: string): boolean {
  const [, rule = ''] = css.split('unusual-icon');
  return rule.split('}')[0].includes('bottom');
}
