import { createNode } from '../dom/node';
import type { WidgetAnimation } from '../records/widget-props';
import {
  AnimationsListService,
  type AnimationDirection,
  type AnimationDistance,
} from './animations-list-service';

export const NO_ANIMATION: WidgetAnimation = {
  appearance: 'none',
  appearanceDuration: 0,
  appearanceDelay: 0,
  disappearance: 'none',
  disappearanceDuration: 0,
  disappearanceDelay: 0,
};

/** An element that comes back while it is still leaving must not be touched by the end of its leaving. */
const latestRuns = new WeakMap<HTMLElement, object>();

/** Shows or hides an element; resolves when that is over. Without an animation name the element stays as it is. */
export async function animate(
  element: HTMLElement,
  animation: WidgetAnimation,
  direction: AnimationDirection,
  distance?: AnimationDistance,
): Promise<void> {
  const isShow = direction === 'show';
  const motion = isShow ? appearanceOf(animation) : disappearanceOf(animation);
  if (!motion.name) return;
  const run = {};
  latestRuns.set(element, run);
  if (isShow) element.style.display = 'block';

  const props = new AnimationsListService().getProps(motion.name, direction, distance);
  const keyframes = createNode('style', '', { textContent: props?.styles });
  element.style.animation = '';
  if (props) {
    const duration = prefersStillness() ? 1 : motion.duration;
    element.before(keyframes);
    element.style.animation = `${props.keyframe}-${motion.kind} ${duration}ms ${motion.timing} ${motion.delay}ms both`;
    await new Promise((done) => setTimeout(done, duration + motion.delay));
  }
  if (latestRuns.get(element) === run) {
    if (!isShow) element.style.display = 'none';
    element.style.animation = ''; // or it would run once more with the next element that comes by the same name
  }
  keyframes.remove();
}

function appearanceOf({
  appearance: name,
  appearanceDuration: duration,
  appearanceDelay: delay,
}: WidgetAnimation) {
  return { kind: 'appearance', timing: 'ease-out', name, duration, delay };
}

function disappearanceOf(animation: WidgetAnimation) {
  const { disappearance: name, disappearanceDuration: duration, disappearanceDelay: delay } = animation;
  return { kind: 'disappearance', timing: 'ease-in', name, duration, delay };
}

function prefersStillness(): boolean {
  return window.matchMedia?.('(prefers-reduced-motion: reduce)').matches ?? false;
}
