import { Keyboard } from '@capacitor/keyboard';

/** iOS lays its keyboard over the page. The page is made lower, so that the focused field stays in sight. */
export function fitPageAboveKeyboard(fullHeight: number): void {
  const setHeight = (height: number) => {
    for (const element of [document.documentElement, document.body, document.querySelector('ion-app')]) {
      element?.style.setProperty('height', `${height}px`);
    }
  };
  void Keyboard.addListener('keyboardWillShow', (info) => {
    setHeight(fullHeight - (info?.keyboardHeight ?? 0));
    document.activeElement?.scrollIntoView({ block: 'nearest' });
  });
  void Keyboard.addListener('keyboardWillHide', () => setHeight(fullHeight));
}
