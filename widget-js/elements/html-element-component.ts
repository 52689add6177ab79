import { cleanHtml } from '../../src/shared/clean-html';
import { createNode } from '../dom/node';
import { ownName } from '../names';
import type { WidgetElementProps } from '../records/widget-props';
import { WidgetElementComponent } from './widget-element-component';

/** A piece of HTML as the marketer wrote it, without what could run. */
abstract class HtmlElementComponent<Props extends WidgetElementProps> extends WidgetElementComponent<Props> {
  protected abstract readonly html: string | undefined;

  protected createElementContent(): HTMLElement {
    return createNode('div', ownName('widget-element__content'), { innerHTML: cleanHtml(this.html ?? '') });
  }

  protected override setElementStyles(): void {
    super.setElementStyles();
    this.element.style.overflow = 'visible';
  }
}

export class HTMLInputElementComponent extends HtmlElementComponent<
  WidgetElementProps & { defaultHtml?: string }
> {
  protected readonly html = this.props.defaultHtml;
}

/** A post of a social network. */
export class SocialsPostElementComponent extends HtmlElementComponent<
  WidgetElementProps & { postHtml?: string }
> {
  protected readonly html = this.props.postHtml;
}
