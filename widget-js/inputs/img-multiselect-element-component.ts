import { createNode, cssUrl, px, setStyles } from '../dom/node';
import { ownName } from '../names';
import { InputElementComponent, type InputProps } from './input-element-component';
import { defaultOptionOf, type SelectOption } from './select-options';

interface Option extends SelectOption {
  url: string;
}

interface ImgMultiselectProps extends InputProps {
  select: {
    options?: Option[];
    defaultOption?: string;
    multiOptions?: boolean;
    imgBlockSize: { width: number; height: number };
    imgPosition?: { vertical: string; horizontal: string };
    /** a CSS background size */
    imgSize?: string;
  };
}

const TILE = ownName('img-multiselect__option');
const ACTIVE = ownName('img-multiselect__option_active');

/** Pictures to choose from. */
export class ImgMultiselectElementComponent extends InputElementComponent<ImgMultiselectProps> {
  private selectedValues: string[] = [];
  private readonly options = this.getOptions();
  private readonly tiles = this.options.map((option) => this.createTile(option));
  private readonly content = createNode('div', ownName('widget-element__content'));

  override connect(): void {
    this.report(this.getSelectedValues(), true);
    this.listen<MouseEvent>(this.element, 'click', (event) => {
      this.onElementClickHandler(event);
      this.markInputAsTouched();
      this.report(this.getSelectedValues());
    });
  }

  getSelectedValues(): string[] {
    return [...this.selectedValues];
  }

  protected override validationHighlightHandler(): void {
    this.content.style.border = this.valid ? 'none' : this.invalidBorder;
  }

  protected isAcceptable(): boolean {
    return !this.isRequired || this.selectedValues.length > 0;
  }

  protected createElementContent(): HTMLElement {
    const first = defaultOptionOf(this.options, this.props.select.defaultOption);
    if (first) this.toggle(this.options.indexOf(first));
    const classes = `${ownName('img-multiselect')} ${ownName('widget-element__input')}`;
    const box = createNode('div', classes, { id: this.inputId, role: 'group' }, ...this.tiles);
    box.ariaLabel = this.props.label || null;
    this.content.append(box, this.errorNode);
    return this.content;
  }

  protected override setElementStyles(): void {
    super.setElementStyles();
    this.element.style.overflow = 'visible';
  }

  private getOptions(): Option[] {
    const dynamic = this.page.getElementCustomProp(this.props.id, 'dynamicOptions') as Option[] | undefined;
    return dynamic ?? this.props.select.options ?? [];
  }

  private createTile({ id, url, value }: Option): HTMLElement {
    const { imgBlockSize, imgPosition, imgSize } = this.props.select;
    const tile = createNode(
      'button',
      TILE,
      { type: 'button', id: ownName(id), ariaLabel: value, ariaPressed: 'false' },
      createNode('span', ownName('img-multiselect__blur')),
      createNode('span', `${ownName('img-multiselect__icon')} ${ownName('icon-check')}`),
    );
    setStyles(tile, {
      width: px(imgBlockSize.width),
      height: px(imgBlockSize.height),
      backgroundImage: cssUrl(url),
      backgroundPosition: imgPosition && `${imgPosition.horizontal} ${imgPosition.vertical}`,
      backgroundSize: imgSize,
    });
    return tile;
  }

  private onElementClickHandler(event: MouseEvent): void {
    const index = this.tiles.findIndex((tile) => event.composedPath().includes(tile));
    if (index >= 0) this.toggle(index);
  }

  private toggle(index: number): void {
    const { value } = this.options[index];
    const isChosen = this.tiles[index].classList.contains(ACTIVE);
    if (!this.props.select.multiOptions) {
      this.selectedValues = [];
      this.tiles.forEach((tile) => mark(tile, false));
    }
    mark(this.tiles[index], !isChosen);
    if (isChosen) this.selectedValues = this.selectedValues.filter((other) => other !== value);
    else this.selectedValues.push(value);
  }
}

function mark(tile: HTMLElement, isChosen: boolean): void {
  tile.classList.toggle(ACTIVE, isChosen);
  tile.ariaPressed = String(isChosen);
}
