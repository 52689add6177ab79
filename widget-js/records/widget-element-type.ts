export enum WidgetElementType {
  LOGO = 'logo',
  TEXT_INPUT = 'textInput',
  EMAIL_INPUT = 'emailInput',
  NUM_INPUT = 'numInput',
  BUTTON = 'button',
  RECTANGLE = 'rectangle',
  ARBITRARY_TEXT = 'arbitraryText',
  CLOSE = 'close',
  MULTISELECT = 'multiselect',
  DATEPICKER = 'datepicker',
  TIMEPICKER = 'timepicker',
  STAR_RATING = 'star-rating',
  TIMER = 'timer',
  PHONE_INPUT = 'phoneInput',
  CHECKBOX = 'checkbox',
  RADIO_BTN = 'radioBtn',
  HIDDEN_INPUT = 'hidden-input',
  TEXT_AREA = 'textArea',
  LINK = 'link',
  VIDEO = 'video',
  HTML_INPUT = 'html-input',
  FILE_INPUT = 'fileInput',
  PROGRESSBAR = 'progressbar',
  IMG_MULTISELECT = 'imgMultiselect',
  /** registers the visitor with the loyalty platform */
  KVR_BUTTON = 'kvrButton',
  SOCIALS = 'socials',
}

export const AVAILABLE_ELEMENTS: readonly string[] = Object.values(WidgetElementType);

/** Left out of a page's size, and not animated one by one. */
export const NO_SIZE_ELEMENTS: readonly string[] = [
  WidgetElementType.HIDDEN_INPUT,
  WidgetElementType.HTML_INPUT,
];
