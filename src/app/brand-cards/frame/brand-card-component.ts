import { AsyncPipe, NgComponentOutlet, NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DOCUMENT,
  effect,
  inject,
  input,
  signal,
} from '@angular/core';
import { AuthService } from '../../core/identity';
import { ImageService } from '../../core/images';
import { PlatformService } from '../../core/platform';
import { StyleStateService } from '../../core/store';
import { BlockCardBase } from '../../main-page/balance-card';
import { PhonePipe } from '../../ui/phones';
import { type CardNode, shownParts, type Tap } from './blocks';
import blocksCss from './blocks.css' with { loader: 'text' };
import type { CardDesign } from './brand-card';
import { readGuest } from './guest';
import { pictureStyle, storeAddress } from './pictures';

/** For regions that show no word of their own: a number alone does not say where a tap leads. */
const TAP_NAMES: Record<Tap, string> = {
  login: 'Войти',
  profile: 'Профиль',
  code: 'Показать код',
  purchases: 'Мои заказы',
  deposit: 'Пополнить депозит',
};

interface DrawnNode extends CardNode {
  style?: Record<string, string>;
  name?: string;
  children?: DrawnNode[];
}

/** Draws any brand's balance card from its record. */
@Component({
  selector: 'block-card-brand',
  imports: [AsyncPipe, NgComponentOutlet, NgTemplateOutlet],
  providers: [PhonePipe],
  templateUrl: './brand-card-component.html',
  styles: `
    :host {
      display: block;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BrandCardComponent extends BlockCardBase {
  private readonly auth = inject(AuthService);
  private readonly style = inject(StyleStateService);
  private readonly images = inject(ImageService);
  private readonly platform = inject(PlatformService);

  readonly design = input.required<CardDesign>();

  private readonly maskedPhone = signal('');
  private readonly margins = computed(() => {
    const { count = 1, fallback = 0 } = this.design().margins ?? {};
    return count * (this.style.getBlockBalanceHorizontalMargin() || fallback);
  });
  private readonly column = computed(() =>
    Math.min(this.platform.width, this.style.getStyleStateInstance().appMaxWidth || Infinity),
  );
  /** Follows the window of a phone that folds. */
  protected readonly widthInWindow = computed(
    () => `calc(min(100vw, var(--app-max-width)) - ${this.margins()}px)`,
  );
  protected readonly view = computed(() => {
    const [design, data] = [this.design(), this.data()];
    const parts = data.isLoggedIn ? design.loggedIn(readGuest(data, this.maskedPhone())) : design.loggedOut;
    return shownParts(parts).map((node) => this.drawn(node));
  });

  protected readonly taps: Record<Tap, () => Promise<unknown>> = {
    login: () => this.login(),
    profile: () => this.profile(),
    code: () => this.showPaymentCode(this.block().params ?? {}),
    purchases: () => this.nav.purchaseList(),
    deposit: () => this.goToDepositCatalogCelvaro(),
  };

  constructor() {
    super();
    const phonePipe = inject(PhonePipe);
    effect(() => {
      void phonePipe.transform(String(this.data().phone ?? '')).then((phone) => this.maskedPhone.set(phone));
    });
    // In the head, before the server's extra CSS, which so has the last word.
    const page = inject(DOCUMENT);
    effect((onCleanup) => {
      const sheet = page.head.appendChild(page.createElement('style'));
      sheet.textContent = styleSheet(this.design());
      onCleanup(() => sheet.remove());
    });
  }

  /** A card may offer the code and the orders to everybody, but the server ends the session of a guest who asks for them. */
  protected async run({ tap }: DrawnNode): Promise<void> {
    if (!tap) return;
    const mayGo = tap === 'login' || this.auth.isLogged() || (await this.auth.suggestLoginIfUnlogged());
    if (mayGo) await this.taps[tap]();
  }

  private drawn(node: CardNode): DrawnNode {
    return {
      ...node,
      style: node.picture && pictureStyle(node.picture, this.column() - this.margins(), this.images),
      name: node.tap && nameOf(node.tap, textsOf(node)),
      children: node.children?.map((child) => this.drawn(child)),
    };
  }
}

function nameOf(tap: Tap, texts: string[]): string | undefined {
  return texts.some((text) => /\p{L}/u.test(text)) ? undefined : [TAP_NAMES[tap], ...texts].join(', ');
}

function textsOf({ text, children = [] }: CardNode): string[] {
  return [text ?? '', ...children.flatMap(textsOf)].filter(Boolean);
}

/** A font file has one weight. It is declared for all, so that no browser thickens what is bold already. */
function styleSheet({ fonts = {}, css }: CardDesign): string {
  const faces = Object.entries(fonts).map(
    ([family, path]) =>
      `@font-face { font-family: "${family}"; src: url("${storeAddress(path)}"); font-weight: 100 900; font-display: swap; }`,
  );
  return [...faces, blocksCss, css].join('\n');
}
