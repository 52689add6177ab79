import { button, close, element, field, font, popup, rectangle, required, text, type Box } from './elements';

const FIRST = 'visit';
const SECOND = 'contact';

/** Two pages: how the visit was, and whom to thank for telling it. */
export function visitForm(): object {
  const on = (pageId: string, elements: object[]) => elements.map((props) => ({ ...props, pageId }));
  const row = (top: number, height: number): Box => ({ left: 24, top, width: 278, height });
  const sheet = (id: number, height: number) =>
    rectangle(id, { left: 0, top: 0, width: 326, height }, { backgroundColor: '#ffffff' }, 28);
  return popup({
    pages: [
      { id: FIRST, title: 'Как всё прошло' },
      { id: SECOND, title: 'Как вас найти' },
    ],
    elementsProps: [
      ...on(FIRST, [
        sheet(1, 412),
        close(2, { left: 270, top: 12, width: 44, height: 44 }),
        text(3, { left: 16, top: 20, width: 246, height: 60 }, 'Как вам у нас?', 20, 620),
        element(4, 'star-rating', row(76, 56), {
          label: 'Оценка',
          name: 'customNumber',
          starsCount: 5,
          activeStarColor: '#e39a12',
          unActiveStarColor: '#d9d3cc',
          border: { size: 0, color: 'transparent' },
          fontSize: 44,
          ...required('Поставьте оценку'),
        }),
        element(5, 'radioBtn', row(148, 100), {
          label: 'С кем вы были?',
          name: 'customText',
          radio: {
            availableBtns: [
              { label: 'Зашли сами', value: 'alone' },
              { label: 'С друзьями', value: 'friends' },
              { label: 'С детьми', value: 'children' },
            ],
            flexDirection: 'column',
            spaceBetweenBtn: 10,
            size: 24,
            color: '#8b8683',
            backgroundColor: '#ffffff',
            checkedColor: '#2440a8',
          },
          textColor: '#1d1b1a',
          ...font(15, 420),
        }),
        field(6, 'textInput', row(264, 56), 'Как вас зовут?', { name: 'firstName' }),
        button(7, row(340, 52), 'Дальше', { type: 'page', pageId: SECOND }),
      ]),
      ...on(SECOND, [
        sheet(8, 412),
        close(9, { left: 270, top: 12, width: 44, height: 44 }),
        text(10, { left: 16, top: 20, width: 246, height: 60 }, '{{6}}, спасибо!', 20, 620),
        text(11, { left: 16, top: 72, width: 294, height: 56 }, 'Оставьте телефон: подарим кофе.', 15, 420),
        field(12, 'phoneInput', row(128, 56), 'Телефон', {
          name: 'phone',
          elementSubtype: 'homeland',
          type: 'tel',
          paddingsProps: { top: 0, right: 16, bottom: 0, left: 0 },
          ...required('Без телефона не получится'),
        }),
        field(13, 'textArea', row(208, 72), 'Что сделать лучше?', {
          paddingsProps: { top: 12, right: 16, bottom: 12, left: 16 },
        }),
        element(
          14,
          'checkbox',
          { left: 24, top: 296, width: 28, height: 28 },
          {
            label: 'Согласен на обработку данных',
            name: 'allowPersonal',
            checkbox: {
              size: 24,
              checked: false,
              backgroundColor: '#ffffff',
              color: '#8b8683',
              checkedColor: '#2440a8',
            },
            ...required(''),
          },
        ),
        text(15, { left: 52, top: 288, width: 250, height: 40 }, 'Согласен на обработку данных', 13, 420),
        element(16, 'hidden-input', row(0, 0), { name: 'customText', hiddenInput: 'demo-cafe' }),
        button(17, row(340, 52), 'Отправить', { type: 'submit' }, { type: 'submit' }),
      ]),
    ],
  });
}
