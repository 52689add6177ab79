import { STYLESHEET_URL } from '../deployment';
import { createNode } from '../dom/node';
import type { ContainerEnv } from '../widget/container-env';
import { WidgetCustomElement } from './widget-custom-element';

const TAG = 'wexor-widget';

/** A custom element at the end of the page: its styles and those of the page don't meet. */
export function customElementEnv(): ContainerEnv {
  if (!customElements.get(TAG)) customElements.define(TAG, WidgetCustomElement);
  const element = document.createElement(TAG) as WidgetCustomElement;
  document.body.append(element);
  return keepingFocus({
    appendMethod: (node) => element.appendElement(node),
    removeMethod: (node) => element.removeElement(node),
  });
}

/** The page itself. */
export function documentEnv(): ContainerEnv {
  document.body.append(createNode('link', '', { rel: 'stylesheet', href: STYLESHEET_URL }));
  return keepingFocus({
    appendMethod: (node) => document.body.append(node),
    removeMethod: (node) => node.remove(),
  });
}

/**
 * An open sheet or menu of the page takes back any focus that it hears of outside itself. So "focus" inside a popup
 * ends at the window, and the popup's own elements listen to "focusin".
 */
function keepingFocus(env: ContainerEnv): ContainerEnv {
  const popups = new WeakSet<EventTarget>();
  const hide = (event: Event) => {
    if (event.composedPath().some((node) => popups.has(node))) event.stopPropagation();
  };
  window.addEventListener('focus', hide, true);
  return {
    ...env,
    appendMethod(node) {
      popups.add(node);
      env.appendMethod(node);
    },
  };
}
