import { isSafeAddress } from '../../src/shared/address-guard';
import { createNode, setStyles } from '../dom/node';
import { keepWhole } from '../dom/shrink-to-fit';
import { ownName } from '../names';
import type { WidgetElementProps } from '../records/widget-props';
import { fontStyles, WidgetElementComponent, type FontProps } from './widget-element-component';

interface LinkProps extends WidgetElementProps, FontProps {
  link: {
    value?: string;
    label?: string;
    targetBlank?: boolean;
    color?: { link?: string; active?: string; visited?: string };
  };
  textAlign?: string;
  backgroundColor?: string;
}

export class LinkElementComponent extends WidgetElementComponent<LinkProps> {
  protected createElementContent(): HTMLElement {
    const { value, label = '', targetBlank } = this.props.link;
    const link = createNode('a', ownName('link'), { textContent: label });
    if (value && isSafeAddress(value)) link.href = value;
    if (targetBlank) Object.assign(link, { target: '_blank', rel: 'noopener' });
    return createNode('div', ownName('widget-element__content'), {}, link);
  }

  protected override setElementStyles(): void {
    super.setElementStyles();
    keepWhole(this.element);
    const { textAlign, backgroundColor, link } = this.props;
    setStyles(this.element, {
      textAlign,
      backgroundColor,
      ...fontStyles(this.props),
      padding: '8px',
      lineHeight: 1.5,
      '--link': link.color?.link,
      '--active-link': link.color?.active,
      '--visited-link': link.color?.visited,
    });
  }
}
