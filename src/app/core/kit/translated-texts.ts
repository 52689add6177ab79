import { inject, type Renderer2, RendererFactory2 } from '@angular/core';

/**
 * A browser that translates the page takes each text out of it and puts something else in its place, mostly a `<font>`.
 * The framework goes on with the text that has left. So before it changes or removes such a text, the text takes its
 * place again; then the browser translates it anew.
 */
export function bringBackTranslatedTexts(): void {
  const translations = new WeakMap<Node, ChildNode>();
  const remember = (changes: MutationRecord[]) => {
    for (const { removedNodes, addedNodes, previousSibling } of changes) {
      removedNodes.forEach((text, index) => {
        if (text.nodeName !== '#text') return;
        const isBefore = previousSibling?.nodeName === 'FONT'; // it has come just before the text left
        const translation = addedNodes[index] ?? (isBefore ? previousSibling : null);
        if (translation) translations.set(text, translation as ChildNode);
      });
    }
  };
  new MutationObserver(remember).observe(document.body, { childList: true, subtree: true });

  const bringBack = (node: Node) => {
    if (!node.parentNode) translations.get(node)?.replaceWith(node);
  };
  // The renderers of all components inherit from this one.
  const renderer = Object.getPrototypeOf(inject(RendererFactory2).createRenderer(null, null)) as Renderer2;
  const { setValue, removeChild } = renderer;
  renderer.setValue = function (node: Node, value) {
    bringBack(node);
    setValue.call(this, node, value);
  };
  renderer.removeChild = function (parent, child: Node) {
    bringBack(child);
    removeChild.call(this, parent, child);
  };
}
