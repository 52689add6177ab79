import { STYLESHEET_URL } from '../deployment';
import { createNode } from '../dom/node';

/** Holds the popups in a tree of its own. */
export class WidgetCustomElement extends HTMLElement {
  private haveStylesFailed = false;

  connectedCallback(): void {
    if (this.shadowRoot) return;
    this.attachShadow({ mode: 'open' });
    this.loadStyles();
  }

  /** A sheet that opens beneath a popup asks whatever holds the focus to let it go: the visitor is typing. */
  override blur(): void {
    // only the visitor takes the focus away
  }

  /** Nobody would see a popup without the styles, so one that comes later asks for them again. */
  appendElement(node: HTMLElement): void {
    if (this.haveStylesFailed) this.loadStyles();
    this.shadowRoot?.append(node);
  }

  removeElement(node: HTMLElement): void {
    node.remove();
  }

  private loadStyles(): void {
    this.haveStylesFailed = false;
    const styles = createNode('link', '', {
      rel: 'stylesheet',
      href: STYLESHEET_URL,
      onerror: () => {
        this.haveStylesFailed = true;
        styles.remove();
      },
    });
    this.shadowRoot?.prepend(styles);
  }
}
