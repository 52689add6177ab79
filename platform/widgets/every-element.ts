import type { PictureAddress } from '../brand/products';
import {
  BRAND,
  button,
  close,
  element,
  field,
  font,
  INK,
  rectangle,
  required,
  strip,
  text,
  type Box,
} from './elements';

const MARK = { color: '#8b8683', backgroundColor: '#ffffff', checkedColor: BRAND };

const BESIDE_COUNTRY = { paddingsProps: { top: 0, right: 16, bottom: 0, left: 0 } };

/** the id of a text that one of the choices shows */
const CUTLERY = 100;

/** Every kind of element, one under another. */
export function everyElement(picture: PictureAddress): object {
  let top = 0;
  let id = 0;
  /** the next row of the page */
  const row = (height: number, width = 326, left = 16): Box => {
    const box = { left, top, width, height };
    top += height + 24;
    return box;
  };
  const next = () => ++id;
  const border = { size: 1, color: '#d9d3cc' };

  return strip([
    element(next(), 'logo', row(60), { logo: { url: picture('logo-menu.svg'), enabled: true } }),
    text(next(), row(40), 'Сегодня {drink} за {price} ₽', 18, 620, {
      variables: [
        { type: 'other', label: '{drink}', variables: [{ value: 'раф' }, { value: 'какао' }] },
        { type: 'integer', label: '{price}', variables: [{ value: [150, 200] }] },
      ],
    }),
    field(next(), 'textInput', row(56), 'Имя', {
      name: 'firstName',
      icon: { class: 'wexor-heart', position: 'left' },
    }),
    field(next(), 'emailInput', row(56), 'Почта', { name: 'email', type: 'email' }),
    field(next(), 'numInput', row(56), 'Сколько гостей?', {
      name: 'customNumber',
      numberProps: { min: 1, max: 10, fractional: false },
    }),
    field(next(), 'phoneInput', row(56), 'Телефон', { name: 'phone', defaultValue: { phone: '7' } }),
    field(next(), 'phoneInput', row(56), 'Телефон в России', {
      name: 'phone',
      elementSubtype: 'homeland',
      ...BESIDE_COUNTRY,
    }),
    field(next(), 'phoneInput', row(56), 'Телефон друга', {
      name: 'phone',
      elementSubtype: 'international',
      ...BESIDE_COUNTRY,
      mask: { value: 'AM', code: '+374', label: 'Армения' },
    }),
    field(next(), 'textArea', row(96), 'Пожелания', {
      paddingsProps: { top: 16, right: 16, bottom: 16, left: 16 },
    }),
    field(next(), 'datepicker', row(56), 'День', {
      name: 'bookingDate',
      defaultValue: '05-03-2026',
      icon: { class: 'wexor-calendar', position: 'right' },
    }),
    field(next(), 'timepicker', row(56), 'Время', { name: 'customTime' }),
    field(next(), 'multiselect', row(56), 'Столик', {
      name: 'arrayText',
      select: {
        options: [
          { id: '1', label: 'У окна', value: 'window' },
          { id: '2', label: 'В зале', value: 'hall' },
          { id: '3', label: 'На веранде', value: 'terrace' },
        ],
        defaultOption: '1',
        multiOptions: true,
      },
    }),
    element(next(), 'imgMultiselect', row(96), {
      label: 'Десерт',
      name: 'arrayText',
      select: {
        options: ['medovik', 'tart', 'eclair'].map((dish) => ({
          id: dish,
          url: picture(`${dish}.svg`),
          value: dish,
        })),
        defaultOption: 'tart',
        imgBlockSize: { width: 96, height: 96 },
        imgPosition: { vertical: 'center', horizontal: 'center' },
        imgSize: 'cover',
      },
    }),
    element(next(), 'checkbox', row(28, 28), {
      label: 'Всё сразу',
      name: 'customCheckbox',
      checkbox: { size: 24, checked: true, ...MARK, checkedColor: BRAND },
    }),
    element(next(), 'checkbox', row(28), {
      elementSubtype: 'checkboxGroup',
      label: 'Добавки',
      name: 'arrayText',
      group: {
        items: [
          { label: 'Корица', value: 'cinnamon' },
          { label: 'Сироп', value: 'syrup' },
          { label: 'Сливки', value: 'cream' },
        ],
        flexDirection: 'row',
        spaceBetweenBtn: 16,
        checkboxSize: 24,
        textColor: INK,
        ...MARK,
      },
      requiredCheckboxes: { from: 1, to: 2 },
      ...required(''),
      ...font(15, 420),
    }),
    element(next(), 'radioBtn', row(28), {
      label: 'Где поедите?',
      name: 'customText',
      radio: {
        availableBtns: [
          { label: 'Здесь', value: 'here' },
          { label: 'С собой', value: 'away', elementId: String(CUTLERY) },
        ],
        flexDirection: 'row',
        spaceBetweenBtn: 16,
        size: 24,
        ...MARK,
      },
      textColor: INK,
      ...font(15, 420),
    }),
    element(next(), 'star-rating', row(48), {
      label: 'Оценка',
      name: 'customNumber',
      starsCount: 5,
      defaultValue: 3,
      activeStarColor: '#e39a12',
      unActiveStarColor: '#d9d3cc',
      fontSize: 40,
    }),
    text(CUTLERY, row(36), 'Положим приборы в пакет', 13, 420, { visibility: 'hidden' }),
    element(
      next(),
      'fileInput',
      row(48),
      {
        label: 'Фото',
        name: 'fileData',
        border,
        file: {
          formats: ['.jpg', '.png'],
          button: { text: 'Выбрать', backgroundColor: '#f3eee7', textColor: INK, ...font(15, 620) },
          hint: { text: 'Фото блюда', textColor: '#6b6663', ...font(15, 420) },
          fileCnt: 'multiple',
        },
      },
      16,
    ),
    element(
      next(),
      'hidden-input',
      { left: 0, top: 0, width: 0, height: 0 },
      {
        name: 'customText',
        hiddenInput: 'demo-cafe',
      },
    ),
    button(
      next(),
      row(52),
      'Подпрыгнуть',
      { type: 'cancel' },
      {
        icon: { class: 'wexor-thumbs-up', position: 'right' },
        hoverAnimation: { type: 'hBounceUp', duration: 600 },
      },
    ),
    element(
      next(),
      'kvrButton',
      row(52),
      {
        title: 'Стать гостем',
        label: 'Стать гостем',
        type: 'submit',
        ...font(15, 620),
        states: Object.fromEntries(
          ['normal', 'hover', 'active'].map((state) => [
            state,
            { backgroundColor: INK, textColor: '#ffffff', border: { size: '0px', color: INK } },
          ]),
        ),
      },
      26,
    ),
    close(next(), row(44, 44)),
    element(next(), 'link', row(40), {
      link: {
        value: 'https://cafe.example/menu',
        label: 'Меню целиком',
        targetBlank: true,
        color: { link: BRAND },
      },
      ...font(15, 620),
    }),
    rectangle(next(), row(120, 120), {
      backgroundColor: '#f0703a',
      maskUrl: picture('cookie.svg'),
      imageUrl: picture('promo-1.svg'),
    }),
    element(
      next(),
      'progressbar',
      row(32),
      {
        progressbar: { percent: 33, lineColor: '#f5b91f', backgroundColor: '#f3eee7' },
        textColor: INK,
        ...font(13, 620),
      },
      16,
    ),
    element(
      next(),
      'timer',
      row(88),
      {
        label: 'До закрытия',
        timestamp: { type: 'forAWhile', value: '2026-01-01T03:21:45' },
        border: { size: 0, color: 'transparent' },
        textColor: INK,
        backgroundColor: '#f3eee7',
        ...font(7, 620),
      },
      16,
    ),
    element(next(), 'video', row(184), {
      label: 'Как мы печём',
      video: { link: 'https://youtu.be/demo-bread', playerDisabled: true, repeat: true },
    }),
    element(next(), 'html-input', row(40), { defaultHtml: '<b>Хлеб</b> печём <i>каждое утро</i>' }),
    element(next(), 'socials', row(60), {
      elementSubtype: 'vimeoPost',
      postHtml: '<blockquote>Гости пишут: вкусно!</blockquote>',
    }),
    text(next(), { left: 0, top: 0, width: 160, height: 36 }, 'Это мы', 13, 420, {
      backgroundColor: '#ffffff',
      tooltip: { useAsTooltip: true, elementId: '1', position: 'bottom' },
      zIndex: 1,
    }),
  ]);
}
