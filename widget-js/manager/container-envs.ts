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
 * ends at the window, and the popup's own elements listen to "focusin". A sheet that opens beneath a popup takes the
 * focus itself: then the popup's field gets it back at once, or the keyboard would type into the sheet.
 */
function keepingFocus(env: ContainerEnv): ContainerEnv {
  const popups = new WeakSet<EventTarget>();
  let field: HTMLElement | undefined;
  let isByVisitor = false;
  const onFocus = (event: FocusEvent) => {
    if (event.composedPath().some((node) => popups.has(node))) {
      event.stopPropagation();
    } else {
      const left = field;
      field = undefined;
      if (event.relatedTarget && !isByVisitor) left?.focus({ preventScroll: true });
    }
  };
  // The browser moves the focus right after these.
  const onInput = () => {
    isByVisitor = true;
    setTimeout(() => (isByVisitor = false));
  };
  window.addEventListener('focus', onFocus, true);
  for (const event of ['mousedown', 'keydown', 'click']) window.addEventListener(event, onInput, true);
  return {
    ...env,
    appendMethod(node) {
      popups.add(node);
      node.addEventListener('focusin', ({ target }) => (field = target as HTMLElement)); // also from field to field
      env.appendMethod(node);
    },
  };
}
