/** The icons that the first screen does without come in a style sheet of their own. */
const MORE_ICONS = 'icons-more.css';

export function loadMoreIcons(): void {
  if (document.head.querySelector(`link[href="${MORE_ICONS}"]`)) return;
  const styles = Object.assign(document.createElement('link'), { rel: 'stylesheet', href: MORE_ICONS });
  styles.onerror = () => styles.remove(); // the next screen asks again
  document.head.append(styles);
}
