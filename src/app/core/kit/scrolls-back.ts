/**
 * Whether a finger that is put down here and goes down scrolls something back: a long text, a list, the page or the
 * sheet itself. Such a drag must do nothing else, or it would take away what the guest has typed.
 */
export function scrollsBack(touch: Event): boolean {
  const path = touch.composedPath() as Element[];
  const inApp = path.slice(0, path.indexOf(document.body)); // an iPhone scrolls the document for its keyboard
  return inApp.some(({ scrollTop }) => scrollTop > 0);
}
