import { createNode, px, setStyles } from '../dom/node';
import { borderStyle } from '../elements/widget-element-component';
import { ownName } from '../names';
import type { WidgetButtonAction } from '../records/widget-actions';
import { WidgetPageEventType } from '../records/widget-events';
import type { Border } from '../records/widget-props';
import { InputElementComponent, type InputProps } from './input-element-component';
import { uniqueName } from './unique-name';

interface StarAction {
  star: number | string;
  actionType: WidgetButtonAction['type'];
  widgetId?: string;
  pageId?: string;
}

interface StarRatingProps extends InputProps {
  starsCount: number | string;
  activeStarColor?: string;
  unActiveStarColor?: string;
  border?: Border;
  backgroundColor?: string;
  /** the stars' size in pixels */
  fontSize?: number;
  /** what choosing a star does besides */
  starActions?: StarAction[];
}

const MOST_STARS = 100;

export class StarRatingElementComponent extends InputElementComponent<StarRatingProps> {
  /** the highest star first: the style sheet colours what follows the chosen one, and turns the row round */
  private readonly stars = this.createStars();

  override connect(): void {
    this.report(this.props.defaultValue || 0, true);
    for (const star of this.stars) this.listen(star, 'click', () => this.onChoice(Number(star.value)));
    this.listenToHover();
  }

  protected isAcceptable(): boolean {
    return !this.isRequired || this.stars.some(({ checked }) => checked);
  }

  protected createElementContent(): HTMLElement {
    const nodes = this.stars.flatMap((star) => {
      const title = `Оценка «${star.value}»`;
      star.ariaLabel = title;
      return [star, createNode('label', ownName('rating__star'), { htmlFor: star.id, title })];
    });
    const classes = `${ownName('widget-element__input')} ${ownName('rating')}`;
    const box = createNode(
      'div',
      classes,
      { role: 'radiogroup', ariaLabel: this.props.label || null },
      ...nodes,
    );
    return createNode('div', ownName('widget-element__content'), {}, box, this.errorNode);
  }

  protected override setElementStyles(): void {
    super.setElementStyles();
    const { border, backgroundColor, fontSize, activeStarColor, unActiveStarColor } = this.props;
    setStyles(this.element, {
      overflow: this.isRequired ? 'visible' : undefined,
      border: borderStyle(border),
      backgroundColor,
      fontSize: px(fontSize),
      margin: '0 auto',
      '--star': unActiveStarColor,
      '--chosen-star': activeStarColor,
    });
  }

  private createStars(): HTMLInputElement[] {
    const name = uniqueName(this.inputId);
    const count = Math.min(Number(this.props.starsCount) || 0, MOST_STARS);
    return Array.from({ length: count }, (_, index) => {
      const value = String(count - index);
      return createNode('input', ownName('rating__input'), {
        type: 'radio',
        id: `${name}-${value}`,
        name,
        value,
        checked: value === String(this.props.defaultValue),
      });
    });
  }

  private onChoice(star: number): void {
    this.markInputAsTouched();
    this.report(star);
    const action = this.props.starActions?.find((entry) => Number(entry.star) === star);
    if (!action) return;
    const { actionType: type, pageId, widgetId: widgetHash } = action;
    this.page.dispatchEvent(WidgetPageEventType.BUTTON_CLICK, {
      title: '',
      type,
      closeAfter: 0,
      pageId,
      ...(type === 'next' && { widgetHash }),
    });
  }
}
