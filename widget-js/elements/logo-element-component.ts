import { createNode, cssUrl, setStyles } from '../dom/node';
import { ownName } from '../names';
import type { WidgetElementProps } from '../records/widget-props';
import { WidgetElementComponent } from './widget-element-component';

export interface LogoProps extends WidgetElementProps {
  logo?: { url?: string; enabled?: boolean };
}

const ABOVE_THE_OTHERS = 99_999;

export class LogoElementComponent extends WidgetElementComponent<LogoProps> {
  protected createElementContent(): HTMLElement {
    const content = createNode('div', ownName('widget-element__content'));
    const { url } = this.props.logo ?? {};
    setStyles(content, { background: url && `${cssUrl(url)} center / contain no-repeat` });
    return content;
  }

  protected override getZIndex(): number {
    return ABOVE_THE_OTHERS;
  }
}
