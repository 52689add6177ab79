import { createNode, px, setStyles } from '../dom/node';
import { keepWhole } from '../dom/shrink-to-fit';
import { ownName } from '../names';
import type { WidgetElementProps } from '../records/widget-props';
import { drawVariables, type TextVariable } from './text-variables';
import { fontStyles, WidgetElementComponent, type FontProps } from './widget-element-component';

interface ArbitraryTextProps extends WidgetElementProps, FontProps {
  textContent?: string;
  textAlign?: string;
  textColor?: string;
  backgroundColor?: string;
  /** degrees */
  rotation?: number;
  whiteSpace?: string;
  /** pixels */
  lineHeight?: number;
  variables?: TextVariable[];
}

export class ArbitraryTextElementComponent extends WidgetElementComponent<ArbitraryTextProps> {
  protected createElementContent(): HTMLElement {
    // The page gives the text with the visitor's values filled in as the default value, be it empty.
    const { defaultValue, textContent = '', variables = [] } = this.props;
    const text = drawVariables(String(defaultValue ?? textContent), variables);
    return createNode('div', ownName('widget-element__content'), { textContent: text });
  }

  protected override setElementStyles(): void {
    super.setElementStyles();
    keepWhole(this.element);
    const { textAlign, textColor, backgroundColor, rotation, whiteSpace, lineHeight } = this.props;
    setStyles(this.element, {
      textAlign,
      color: textColor,
      backgroundColor,
      padding: '8px',
      lineHeight: px(lineHeight),
      whiteSpace,
      transform: rotation && `rotate(${rotation}deg)`,
      ...fontStyles(this.props),
    });
  }
}
