import { animation, button, popup, rectangle, text } from './elements';

/** A popup that comes and goes by this animation; with "-each" after its name, so does each element by itself. */
export function animated(name: string): object {
  const isEach = name.endsWith('-each');
  const motion = animation(name.replace('-each', ''), 300);
  const elements = [
    rectangle(1, { left: 0, top: 0, width: 240, height: 160 }, { backgroundColor: '#f6e7cd' }, 28),
    text(2, { left: 12, top: 16, width: 216, height: 40 }, name, 18, 620),
    button(3, { left: 20, top: 92, width: 200, height: 48 }, 'Закрыть', { type: 'cancel' }),
  ];
  return popup({
    animationMode: isEach ? 'widgetElements' : 'page',
    animation: motion,
    elementsProps: elements.map((props) => ({ ...props, animation: motion })),
  });
}
