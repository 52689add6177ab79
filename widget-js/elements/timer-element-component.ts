import { createNode, setStyles } from '../dom/node';
import { keepWhole, shrinkToFit } from '../dom/shrink-to-fit';
import { ownName } from '../names';
import type { WidgetTimerAction } from '../records/widget-actions';
import { WidgetPageEventType, type DataProps } from '../records/widget-events';
import type { Border, WidgetElementProps } from '../records/widget-props';
import {
  borderStyle,
  cornerRadii,
  fontStyles,
  WidgetElementComponent,
  type FontProps,
} from './widget-element-component';

enum TimerTimestampType {
  /** to a fixed moment */
  IN_TIME = 'inTime',
  /** for a period from the first start on */
  FOR_A_WHILE = 'forAWhile',
}

interface TimerTimestamp {
  type: TimerTimestampType;
  /** a moment in milliseconds, or a date-time whose local time of day is the period */
  value: number | string;
}

interface TimerProps extends WidgetElementProps, FontProps {
  timestamp: TimerTimestamp;
  actionOnEnd?: WidgetTimerAction;
  border?: Border;
  textColor?: string;
  backgroundColor?: string;
}

const SECOND = 1000;
const UNITS = [
  { name: 'days', milliseconds: 86_400 * SECOND, words: ['день', 'дня', 'дней'] },
  { name: 'hours', milliseconds: 3600 * SECOND, words: ['час', 'часа', 'часов'] },
  { name: 'minutes', milliseconds: 60 * SECOND, words: ['минута', 'минуты', 'минут'] },
  { name: 'seconds', milliseconds: SECOND, words: ['секунда', 'секунды', 'секунд'] },
] as const;

/** A countdown in days, hours, minutes and seconds. */
export class TimerElementComponent extends WidgetElementComponent<TimerProps> {
  private readonly timestamp =
    (this.page.getElementCustomProp(this.props.id, 'timestamp') as TimerTimestamp | undefined) ??
    this.props.timestamp;
  private readonly boxes = UNITS.map(() => ({
    number: createNode('span', ownName('timer__num')),
    word: createNode('span', ownName('timer__text')),
  }));
  private target?: number;
  private countdown?: ReturnType<typeof setInterval>;

  override getDataProps(): DataProps {
    return { id: this.inputId, type: 'timer', value: this.props.label };
  }

  /** Nobody waits for a page to be shown before a fixed moment comes nearer. */
  override connect(): void {
    if (this.timestamp.type === TimerTimestampType.IN_TIME) this.startTimer();
  }

  startTimer(): void {
    this.target ??= getTargetTimestamp(this.timestamp);
    this.countdown ??= setInterval(() => this.tick(), SECOND);
  }

  protected createElementContent(): HTMLElement {
    const items = UNITS.map(({ name }, index) => {
      const { number, word } = this.boxes[index];
      const item = createNode('li', '', {}, createNode('span', ownName('timer__bg'), {}, number, word));
      item.dataset['unit'] = name;
      return item;
    });
    this.show(0);
    const classes = `${ownName('widget-element__content')} ${ownName('timer')}`;
    return createNode('div', classes, { role: 'timer' }, createNode('ul', '', {}, ...items));
  }

  protected override setElementStyles(): void {
    super.setElementStyles();
    keepWhole(this.element);
    const { textColor, border, corners, backgroundColor } = this.props;
    setStyles(this.element, { ...fontStyles(this.props), color: textColor });
    for (const { number } of this.boxes) {
      setStyles(number.parentElement as HTMLElement, {
        border: borderStyle(border),
        borderRadius: corners && cornerRadii(corners),
        backgroundColor,
      });
    }
  }

  private tick(): void {
    const left = (this.target as number) - Date.now();
    const isOver = left <= 0;
    if (isOver || !this.element.isConnected) {
      clearInterval(this.countdown);
      this.countdown = undefined;
    }
    this.show(Math.max(Math.round(left / SECOND) * SECOND, 0)); // ticks come a little late, now and then
    shrinkToFit(this.element); // its words change
    if (isOver && this.element.isConnected) this.end();
  }

  private end(): void {
    const { actionOnEnd, pageId } = this.props;
    this.page.dispatchEvent(WidgetPageEventType.EXTRA_DATA_CHANGE, this.getDataProps());
    if (!actionOnEnd) return;
    this.page.dispatchEvent(WidgetPageEventType.TIMER_END, { ...actionOnEnd, elementPageId: pageId });
  }

  private show(left: number): void {
    let rest = left;
    UNITS.forEach(({ milliseconds, words }, index) => {
      const count = Math.floor(rest / milliseconds);
      rest -= count * milliseconds;
      this.boxes[index].number.textContent = String(count);
      this.boxes[index].word.textContent = getTimeUnitText(count, words);
    });
  }
}

function getTargetTimestamp({ type, value }: TimerTimestamp): number {
  if (type === TimerTimestampType.IN_TIME) return Number(value);
  const period = new Date(value);
  const seconds = period.getHours() * 3600 + period.getMinutes() * 60 + period.getSeconds();
  return Date.now() + seconds * SECOND;
}

function getTimeUnitText(count: number, [one, few, many]: readonly [string, string, string]): string {
  const last = count % 10;
  const isTeen = Math.floor(count / 10) % 10 === 1;
  if (isTeen) return many;
  if (last >= 2 && last <= 4) return few;
  return last === 1 ? one : many;
}
