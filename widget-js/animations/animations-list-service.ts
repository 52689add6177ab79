import type { Sides } from '../records/widget-props';

/** How far a page travels to leave the window on each side, in pixels. */
export type AnimationDistance = Sides;
export type AnimationDirection = 'show' | 'close';

/** One stop of an animation. */
interface Stop {
  at: number;
  opacity: number;
  transform?: string;
  /** the point about which it turns */
  origin?: string;
  /** how it moves from here to the next stop */
  timing?: string;
}

type Stops = Record<AnimationDirection, Stop[]>;

const x = (pixels: number) => `translateX(${pixels}px)`;
const y = (pixels: number) => `translateY(${pixels}px)`;

/** Comes, swings back by a tenth of the way, and rests. */
function bounce(from: string, rest: string, rebound: string): Stops {
  return {
    show: [
      { at: 0, transform: from, opacity: 0, timing: 'ease-in' },
      { at: 50, transform: rest, opacity: 1, timing: 'ease-out' },
      { at: 75, transform: rebound, opacity: 1, timing: 'ease-in' },
      { at: 100, transform: rest, opacity: 1, timing: 'ease-out' },
    ],
    close: [
      { at: 0, transform: rest, opacity: 1, timing: 'ease-out' },
      { at: 25, transform: rebound, opacity: 1, timing: 'ease-in' },
      { at: 50, transform: rest, opacity: 1, timing: 'ease-out' },
      { at: 100, transform: from, opacity: 0, timing: 'ease-in' },
    ],
  };
}

function bounceFrom(move: (pixels: number) => string, distance: number): Stops {
  return bounce(move(distance), move(0), move(distance / 10));
}

/** Comes from one look and leaves to another; by default the way it came. */
function fade(from?: string, rest?: string, to = from, origin?: string): Stops {
  return {
    show: [
      { at: 0, transform: from, opacity: 0, origin },
      { at: 100, transform: rest, opacity: 1, origin },
    ],
    close: [
      { at: 0, transform: rest, opacity: 1, origin },
      { at: 100, transform: to, opacity: 0, origin },
    ],
  };
}

function flip(axis: 'X' | 'Y'): Stops {
  const turned = (degrees: number) => `perspective(400px) rotate${axis}(${degrees}deg)`;
  return fade(turned(-120), turned(0));
}

/** Keeps turning the same way through a whole show and close. */
function rotate(from: number, origin?: string): Stops {
  return fade(`rotate(${from}deg)`, 'rotate(0deg)', `rotate(${-from}deg)`, origin);
}

function zoom(): Stops {
  const [small, whole] = ['scale(0)', 'scale(1)'];
  return {
    show: [
      { at: 0, transform: small, opacity: 1 },
      { at: 100, transform: whole, opacity: 1 },
    ],
    close: [
      { at: 0, transform: whole, opacity: 1 },
      { at: 100, transform: small, opacity: 1 },
    ],
  };
}

const ANIMATIONS: Record<string, (distance: AnimationDistance) => Stops> = {
  bounce: () => bounce('scale(0)', 'scale(1)', 'scale(0.9)'),
  bounceUp: ({ bottom }) => bounceFrom(y, bottom),
  bounceDown: ({ top }) => bounceFrom(y, -top),
  bounceLeft: ({ left }) => bounceFrom(x, -left),
  bounceRight: ({ right }) => bounceFrom(x, right),
  fade: () => fade(),
  fadeUp: ({ bottom }) => fade(y(bottom), y(0)),
  fadeDown: ({ top }) => fade(y(-top), y(0)),
  fadeLeft: ({ left }) => fade(x(-left), x(0)),
  fadeRight: ({ right }) => fade(x(right), x(0)),
  flipX: () => flip('Y'),
  flipY: () => flip('X'),
  rotate: () => rotate(-180),
  rotateDownLeft: () => rotate(-90, 'bottom left'),
  rotateDownRight: () => rotate(90, 'bottom right'),
  rotateUpLeft: () => rotate(90, 'top left'),
  rotateUpRight: () => rotate(-90, 'top right'),
  zoom,
};

const NO_DISTANCE: AnimationDistance = { top: 0, right: 0, bottom: 0, left: 0 };
const PREFIXES = ['-webkit-', ''];

/** The ways in which pages, elements and tooltips come and go. */
export class AnimationsListService {
  /**
   * The base name of the keyframes, to which "-appearance" or "-disappearance" comes, and the style text that
   * defines them; nothing for a name that is not in the list.
   */
  getProps(
    name: string,
    mode: AnimationDirection,
    distance = NO_DISTANCE,
  ): { keyframe: string; styles: string } | undefined {
    if (!Object.hasOwn(ANIMATIONS, name)) return undefined;
    const keyframe = name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);
    const stops = ANIMATIONS[name](distance)[mode].map(stopText).join('');
    const suffix = mode === 'show' ? 'appearance' : 'disappearance';
    const styles = PREFIXES.map((prefix) => `@${prefix}keyframes ${keyframe}-${suffix}{${stops}}`).join('\n');
    return { keyframe, styles };
  }
}

function stopText({ at, opacity, transform, origin, timing }: Stop): string {
  const prefixed = Object.entries({
    transform,
    'transform-origin': origin,
    'animation-timing-function': timing,
  }).flatMap(([property, value]) => (value ? PREFIXES.map((p) => `${p}${property}:${value};`) : []));
  return `${at}%{${prefixed.join('')}opacity:${opacity}}`;
}
