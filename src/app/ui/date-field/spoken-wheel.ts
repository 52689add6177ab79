interface Option extends HTMLElement {
  value: unknown;
}
interface Column extends HTMLElement {
  value: unknown;
  /** What scrolls, with all options in it. */
  scrollEl?: HTMLElement;
}

const NAMES: Record<string, string> = {
  'Select a date': 'Дата',
  'Select a day': 'День',
  'Select a month': 'Месяц',
  'Select a year': 'Год',
  'Select an hour': 'Часы',
  'Select a minute': 'Минуты',
};
const OF_A_SLIDER = ['valuemin', 'valuemax', 'valuenow', 'valuetext', 'orientation'];

/**
 * The kit makes a slider "from 0 to 0" of each column, with an English name. A screen reader on Android can't move such
 * a slider, and finds nothing in it. It is told of a group of buttons instead, one of them pressed. There is no setting
 * for that, nor for room that larger text needs, so each column and option is changed when the kit has drawn it.
 */
export function makeWheelsSpeak(): void {
  afterEach<Column>('ion-picker-column', 'componentDidRender', (column) => {
    const { scrollEl } = column;
    if (!scrollEl) return;
    const options = Array.from(column.querySelectorAll<Option>('ion-picker-column-option'));
    const name = NAMES[column.getAttribute('aria-label') ?? ''];
    scrollEl.role = 'group';
    scrollEl.ariaLabel = `${name}: ${options.find(isChosen)?.textContent}`; // told anew when the arrow keys change it
    scrollEl.style.paddingInline = 'min(16px, 2vw)';
    for (const name of OF_A_SLIDER) scrollEl.removeAttribute(`aria-${name}`);
    options.forEach(press);
  });
  afterEach<Option>('ion-picker-column-option', 'componentDidLoad', (option) => {
    const button = buttonOf(option);
    if (!button) return;
    button.tabIndex = -1;
    button.style.cssText = 'display: grid; align-content: center; line-height: 1';
    press(option);
  });
}

const buttonOf = (option: Option) => option.shadowRoot?.querySelector<HTMLElement>('[role=button]');

const isChosen = (option: Option) => option.closest<Column>('ion-picker-column')?.value === option.value;

const press = (option: Option) => buttonOf(option)?.setAttribute('aria-pressed', `${isChosen(option)}`);

/** Goes on after a step in the life of all elements of this name. */
function afterEach<T>(tag: string, step: string, change: (element: T) => void): void {
  const kind = customElements.get(tag)?.prototype as Record<string, (this: T) => void> | undefined;
  const own = kind?.[step];
  if (!kind || !own) return;
  kind[step] = function () {
    own.call(this);
    change(this);
  };
}
