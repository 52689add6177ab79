import { createNode, px, setStyles } from '../dom/node';
import { borderStyle, cornerRadii, fontStyles, type FontProps } from '../elements/widget-element-component';
import { ownName, STATIC_BOX } from '../names';
import type { Border } from '../records/widget-props';
import { InputElementComponent, type InputProps } from './input-element-component';
import { defaultOptionOf, type SelectOption } from './select-options';

interface Option extends SelectOption {
  label: string;
}

interface MultiselectProps extends InputProps, FontProps {
  select: { options?: Option[]; defaultOption?: string; multiOptions?: boolean };
  border?: Border;
  textColor?: string;
  backgroundColor?: string;
}

const OPEN_Z_INDEX = 200_000;
const DROPDOWN_HEIGHT = 200;
const SELECT = ownName('select');
const OPEN = ownName('select_open');
const BOX_WITH_LIST = `${STATIC_BOX}_with-list`;
const SELECTED = ownName('select__option_selected');

/** A field that opens a list of options under or over it. */
export class MultiselectElementComponent extends InputElementComponent<MultiselectProps> {
  private selectedValues: string[] = [];
  private readonly options = this.getOptions();
  private readonly items = this.options.map(({ label }) =>
    createNode('button', ownName('select__option'), { type: 'button', role: 'option', textContent: label }),
  );
  private readonly valueNode = createNode('span', ownName('select__value'));
  private readonly arrow = createNode('span', '', { ariaHidden: 'true' });
  private readonly field = createNode(
    'button',
    `${ownName('widget-element__input')} ${ownName('select__input')}`,
    { type: 'button', id: this.inputId, name: this.props.name ?? '', ariaHasPopup: 'listbox' },
    this.valueNode,
    this.arrow,
  );
  private readonly dropdown = createNode(
    'div',
    ownName('select__dropdown'),
    {},
    createNode('div', ownName('select__list'), { role: 'listbox' }, ...this.items),
  );
  private readonly content = createNode(
    'div',
    `${ownName('widget-element__content')} ${SELECT}`,
    {},
    this.field,
    this.dropdown,
    this.errorNode,
  );

  override connect(): void {
    this.report(this.getSelectedValues(), true);
    this.listen<MouseEvent>(this.element, 'click', (event) => {
      this.markInputAsTouched();
      this.onElementClickHandler(event);
    });
    this.listen<MouseEvent>(document.body, 'click', (event) => this.onOverlayClickHandler(event));
  }

  getSelectedValues(): string[] {
    return [...this.selectedValues];
  }

  protected isAcceptable(): boolean {
    return !this.isRequired || this.selectedValues.length > 0;
  }

  protected createElementContent(): HTMLElement {
    this.selectedValues = this.firstValues();
    this.showSelection();
    this.closeDropdown();
    return this.content;
  }

  protected override setElementStyles(): void {
    super.setElementStyles();
    const { size, border, corners, textColor, backgroundColor, fontFamily, ...font } = this.props;
    setStyles(this.element, { overflow: 'visible', ...fontStyles({ fontFamily }) });
    setStyles(this.field, {
      width: px(size.width),
      height: px(size.height),
      padding: border && `0 ${Number(border.size) + 2}px`,
      border: borderStyle(border),
      borderRadius: corners && cornerRadii(corners),
      color: textColor,
      backgroundColor,
      ...fontStyles(font),
    });
  }

  private getOptions(): Option[] {
    const dynamic = this.page.getElementCustomProp(this.props.id, 'dynamicOptions') as Option[] | undefined;
    const options = dynamic ?? this.props.select.options ?? [];
    return options.map((option) => ({ ...option, value: String(option.value) }));
  }

  private firstValues(): string[] {
    const { defaultValue, select } = this.props;
    const hasValues = Array.isArray(defaultValue) && defaultValue.length > 0;
    const wanted = hasValues
      ? defaultValue
      : [defaultOptionOf(select.options ?? [], select.defaultOption)?.value];
    const known = wanted.map(String).filter((value) => this.options.some((option) => option.value === value));
    return select.multiOptions ? known : known.slice(-1);
  }

  private onElementClickHandler(event: MouseEvent): void {
    const item = this.items.findIndex((node) => event.composedPath().includes(node));
    if (item < 0) {
      this.toggleDropdown();
    } else {
      this.choose(this.options[item].value);
    }
  }

  private choose(value: string): void {
    if (!this.props.select.multiOptions) {
      this.selectedValues = [value];
      this.closeDropdown();
    } else if (this.selectedValues.includes(value)) {
      this.selectedValues = this.selectedValues.filter((other) => other !== value);
    } else {
      this.selectedValues.push(value);
    }
    this.showSelection();
    this.validateInput(); // before the report, at which the widget asks whether the page may be sent
    this.report(this.getSelectedValues());
  }

  private showSelection(): void {
    const isChosen = ({ value }: Option) => this.selectedValues.includes(value);
    const labels = this.options.filter(isChosen).map(({ label }) => label);
    this.valueNode.textContent = labels.join(', ');
    this.field.ariaLabel = [this.props.label, ...labels].filter(Boolean).join(', ');
    this.items.forEach((item, index) => {
      const chosen = isChosen(this.options[index]);
      item.classList.toggle(SELECTED, chosen);
      item.ariaSelected = String(chosen);
    });
  }

  /** Through the composed path: outside the runtime's own tree, its nodes all look like one. */
  private onOverlayClickHandler(event: MouseEvent): void {
    const isInSelect = event
      .composedPath()
      .some((node) => node instanceof HTMLElement && node.classList.contains(SELECT));
    if (!isInSelect) this.closeDropdown();
  }

  private toggleDropdown(): void {
    if (this.content.classList.contains(OPEN)) this.closeDropdown();
    else this.openDropdown();
  }

  /** Downwards, unless there is room above only. */
  private openDropdown(): void {
    const { top, bottom } = this.element.getBoundingClientRect();
    // The host's page may have a bar over its upper edge, and be scrolled to its beginning.
    const highest = this.staticBox?.getBoundingClientRect().top ?? 0;
    const opensUpward = bottom + DROPDOWN_HEIGHT > window.innerHeight && top - DROPDOWN_HEIGHT >= highest;
    const height = px(this.props.size.height) as string;
    this.dropdown.style.inset = opensUpward ? `auto 0 ${height} 0` : `${height} 0 auto 0`;
    this.setOpen(true);
    // The host's page may have a menu over its lower edge. A popup does not scroll.
    if (this.staticBox) this.dropdown.scrollIntoView({ block: 'nearest' });
  }

  private closeDropdown(): void {
    this.setOpen(false);
  }

  private setOpen(isOpen: boolean): void {
    this.element.style.zIndex = String(isOpen ? OPEN_Z_INDEX + this.index : this.getZIndex());
    this.content.classList.toggle(OPEN, isOpen);
    const hasOpenList = !!this.page.widget.querySelector(`.${OPEN}`);
    this.staticBox?.classList.toggle(BOX_WITH_LIST, hasOpenList);
    this.arrow.className = `${ownName('select__arrow')} ${ownName(isOpen ? 'icon-2-up-open' : 'icon-2-down-open')}`;
    this.field.ariaExpanded = String(isOpen);
  }
}
