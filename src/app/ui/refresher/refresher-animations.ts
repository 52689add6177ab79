/** How far the badge comes down for each pixel of the finger's way. */
const down = (distance: number) => `translate(-50%, ${distance / 2.5}px)`;

/** The four ways in which the badge moves; each promise settles when its move has ended. */
export const RefresherAnimations = {
  pulling(badge: HTMLElement, distance: number, threshold: number): void {
    const ratio = distance / threshold;
    const eased = ratio > 1 ? 1 : ratio ** 3;
    badge.style.opacity = String(eased);
    badge.style.transform = distance ? `${down(distance)} rotate(${360 * eased}deg)` : '';
  },

  refreshing(badge: HTMLElement, threshold: number): void {
    badge.style.transition = 'transform 0.2s';
    badge.style.transform = down(threshold);
  },

  async aborting(badge: HTMLElement): Promise<void> {
    if (!badge.style.transform) return;
    badge.style.transition = 'transform 0.3s, opacity 0.15s';
    badge.style.transform = down(0);
    badge.style.opacity = '0';
    await transitionEnd(badge, 300);
  },

  async restoring(badge: HTMLElement): Promise<void> {
    badge.style.transition = 'transform 0.3s';
    badge.style.transform += ' scale(0.01)';
    await transitionEnd(badge, 300);
  },
};

/** A badge that is not drawn, or already where it should go, never reports an end: the time limit does. */
async function transitionEnd(badge: HTMLElement, duration: number): Promise<void> {
  await new Promise<void>((resolve) => {
    badge.addEventListener('transitionend', () => resolve(), { once: true });
    setTimeout(resolve, duration + 100);
  });
  badge.style.transition = '';
}
