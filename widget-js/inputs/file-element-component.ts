import { createNode, setStyles } from '../dom/node';
import { borderStyle, fontStyles, type FontProps } from '../elements/widget-element-component';
import { ownName } from '../names';
import { WidgetPageEventType } from '../records/widget-events';
import type { Border } from '../records/widget-props';
import { InputElementComponent, type InputProps } from './input-element-component';

interface FilePart extends FontProps {
  text?: string;
  backgroundColor?: string;
  textColor?: string;
}

interface FileProps extends InputProps {
  border?: Border;
  file: {
    /** accepted extensions with their dot */
    formats?: string[];
    button?: FilePart;
    /** shown while no file is chosen */
    hint?: FilePart;
    fileCnt?: 'multiple' | string;
  };
}

const MOST_FILES = 10;

/** A button and a hint under an invisible file control, so that a tap anywhere opens the file chooser. */
export class FileElementComponent extends InputElementComponent<FileProps> {
  private readonly formats = this.props.file.formats ?? [];
  private readonly button = createNode('span', ownName('file__button'));
  private readonly hint = createNode('span', ownName('file__hint'));
  private readonly control = createNode('input', ownName('file__control'), {
    type: 'file',
    id: this.inputId,
    name: this.props.name ?? '',
    accept: this.formats.join(','),
    multiple: this.props.file.fileCnt === 'multiple',
  });
  private readonly box = createNode(
    'div',
    `${ownName('widget-element__input')} ${ownName('file')}`,
    {},
    this.button,
    this.hint,
    this.control,
  );
  /** one is empty when there are none */
  private reportedFiles = 1;
  private readonly readFiles = new WeakSet<File>();

  override connect(): void {
    this.reportFile(0, '', true);
    this.listen(this.box, 'click', () => this.markInputAsTouched());
    this.listen(this.control, 'change', () => this.onChoice());
  }

  /** A refused file does not go along, so it need not hold up a form that wants none. One that is being read does. */
  override getValid(): boolean {
    return this.valid ? this.chosenFiles.every((file) => this.readFiles.has(file)) : !this.isRequired;
  }

  protected override validationHighlightHandler(): void {
    this.box.style.border = (this.valid ? borderStyle(this.props.border) : this.invalidBorder) ?? '';
  }

  protected isAcceptable(): boolean {
    const files = this.chosenFiles;
    if (!files.length) return !this.isRequired;
    if (files.length > MOST_FILES) {
      this.errorMessage = `Количество файлов не должно превышать ${MOST_FILES}`;
      return false;
    }
    const accepted = this.formats.map(extensionOf);
    if (!accepted.length || files.every(({ name }) => accepted.includes(extensionOf(name)))) return true;
    const names = this.formats.map((format) => format.slice(1).toUpperCase());
    this.errorMessage = `Разрешенные форматы файлов: ${names.join(', ')}`;
    return false;
  }

  protected createElementContent(): HTMLElement {
    const { button, hint } = this.props.file;
    this.button.textContent = button?.text ?? '';
    this.updateHintValue();
    this.control.ariaLabel = [this.props.label, button?.text, hint?.text].filter(Boolean).join(', ');
    return createNode('div', ownName('widget-element__content'), {}, this.box, this.errorNode);
  }

  protected override setElementStyles(): void {
    super.setElementStyles();
    const { border, file, size } = this.props;
    this.element.style.overflow = 'visible';
    setStyles(this.box, { border: borderStyle(border) });
    const lineHeight = `${size.height - 2 * Number(border?.size ?? 0)}px`;
    for (const [node, part] of [
      [this.button, file.button],
      [this.hint, file.hint],
    ] as const) {
      setStyles(node, {
        lineHeight,
        color: part?.textColor,
        backgroundColor: part?.backgroundColor,
        ...fontStyles(part ?? {}),
      });
    }
  }

  private get chosenFiles(): File[] {
    return Array.from(this.control.files ?? []);
  }

  private updateHintValue(): void {
    this.hint.textContent = this.chosenFiles[0]?.name ?? this.props.file.hint?.text ?? '';
  }

  private onChoice(): void {
    this.updateHintValue();
    this.markInputAsTouched();
    const files = this.valid ? this.chosenFiles : [];
    for (let index = 0; index < this.reportedFiles; index++) this.reportFile(index, '');
    this.reportedFiles = files.length || 1;
    files.forEach((file, index) => {
      const reader = new FileReader();
      reader.onloadend = () => {
        if (this.control.files?.[index] !== file) return; // another one has been chosen
        this.readFiles.add(file);
        if (reader.result) return this.reportFile(index, reader.result);
        this.control.value = ''; // it can't be read: the visitor sees that it is not there
        this.onChoice();
      };
      reader.readAsDataURL(file);
    });
  }

  private reportFile(index: number, value: unknown, waitUntilReady = false): void {
    const item = { ...this.getDataProps(), id: `${this.inputId}_${index}`, value };
    this.page.dispatchEvent(WidgetPageEventType.DATA_CHANGE, item, waitUntilReady);
  }
}

function extensionOf(name: string): string {
  return name.slice(name.lastIndexOf('.')).toLowerCase().replace('.jpeg', '.jpg');
}
