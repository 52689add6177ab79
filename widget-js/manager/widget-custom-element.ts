import { STYLESHEET_URL } from '../deployment';
import { createNode } from '../dom/node';

/** Holds the popups in a tree of its own. */
export class WidgetCustomElement extends HTMLElement {
  connectedCallback(): void {
    if (this.shadowRoot) return;
    const styles = createNode('link', '', { rel: 'stylesheet', href: STYLESHEET_URL });
    this.attachShadow({ mode: 'open' }).append(styles);
  }

  appendElement(node: HTMLElement): void {
    this.shadowRoot?.append(node);
  }

  removeElement(node: HTMLElement): void {
    node.remove();
  }
}
