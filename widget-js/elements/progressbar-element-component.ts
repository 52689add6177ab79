import { createNode, px, setStyles } from '../dom/node';
import { ownName } from '../names';
import type { Border, WidgetElementProps } from '../records/widget-props';
import { borderStyle, fontStyles, WidgetElementComponent, type FontProps } from './widget-element-component';

interface ProgressbarProps extends WidgetElementProps, FontProps {
  progressbar: { percent: number; lineColor?: string; backgroundColor?: string };
  border?: Border;
  textColor?: string;
}

export class ProgressbarElementComponent extends WidgetElementComponent<ProgressbarProps> {
  private readonly line = createNode('div', ownName('progressbar__line'));
  private readonly percent = createNode('div', ownName('progressbar__percent'), {
    textContent: `${this.props.progressbar.percent}%`,
  });

  protected createElementContent(): HTMLElement {
    const classes = `${ownName('widget-element__content')} ${ownName('progressbar')}`;
    return createNode('div', classes, {}, this.line, this.percent);
  }

  protected override setElementStyles(): void {
    super.setElementStyles();
    const { size, border, textColor, progressbar } = this.props;
    setStyles(this.element, { border: borderStyle(border), backgroundColor: progressbar.backgroundColor });
    setStyles(this.line, {
      height: px(size.height),
      width: px(Math.round((size.width / 100) * progressbar.percent)),
      backgroundColor: progressbar.lineColor,
    });
    setStyles(this.percent, {
      width: px(size.width),
      height: px(size.height),
      lineHeight: px(size.height),
      color: textColor,
      ...fontStyles(this.props),
    });
  }
}
