import type { Page } from '@playwright/test';

/**
 * A browser's translator, but for the other language: it takes each text out of the page and puts a `<font>` in its
 * place, as soon as it comes or changes.
 */
export const startTranslator = (page: Page) => page.addInitScript(translate);

// Runs in the page.
function translate(): void {
  const translateNewTexts = () => {
    const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    const found: Text[] = [];
    while (texts.nextNode()) found.push(texts.currentNode as Text);
    for (const text of found) {
      if (!text.data.trim() || text.parentElement!.matches('font > font, style, script')) continue;
      const [outer, inner] = [document.createElement('font'), document.createElement('font')];
      inner.append(text.data);
      outer.append(inner);
      text.replaceWith(outer);
    }
  };
  addEventListener('load', () => {
    translateNewTexts();
    const changes = { childList: true, characterData: true, subtree: true };
    new MutationObserver(translateNewTexts).observe(document.body, changes);
  });
}
