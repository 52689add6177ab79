import { NO_ANIMATION } from '../animations/animate';
import type {
  PageStyleProps,
  WidgetAnimation,
  WidgetElementProps,
  WidgetPage,
  WidgetProps,
} from './widget-props';

type Fields = Record<string, unknown>;

/** What is calculated with. The settings may hold these as texts; ids and values stay the texts they are. */
const MEASURE = /^(width|height|top|right|bottom|left|(dis)?appearance(Duration|Delay))$/;

const STYLE_DEFAULTS = {
  margins: { top: 0, right: 0, bottom: 0, left: 0 },
  position: { vertical: 'center', horizontal: 'center' },
  overlay: { use: false },
};

const NO_SIZE = { width: 0, height: 0 };
const AT_THE_CORNER = { left: 0, top: 0 };

/** Makes a complete widget record of the server's settings, or of one that a host wants to preview. */
export function readWidgetProps(settings: object): WidgetProps {
  const record = tidied(settings) as Partial<WidgetProps>;
  if (!isList(record.elementsProps) || !isList(record.pages ?? [])) {
    throw new Error('Widget properties are unreadable');
  }
  return {
    ...record,
    showId: record.showId ?? null,
    ...styleProps(record, Object.keys(STYLE_DEFAULTS)),
    animation: completeAnimation(record.animation),
    pages: record.pages?.map((page) => ({
      ...page,
      ...styleProps(page, namesOfGiven(page)),
      ...(page.animation && { animation: completeAnimation(page.animation) }),
    })),
    elementsProps: record.elementsProps.map((props) => ({
      ...props,
      size: { ...NO_SIZE, ...props.size },
      position: { ...AT_THE_CORNER, ...props.position },
      animation: completeAnimation(props.animation),
    })),
  } as WidgetProps;
}

/** The named style fields, each filled up from the defaults. */
function styleProps(record: Partial<PageStyleProps>, names: string[]): Fields {
  const given = record as Record<string, object | undefined>;
  const complete = Object.entries(STYLE_DEFAULTS).map(([name, usual]) => [
    name,
    { ...usual, ...given[name] },
  ]);
  return Object.fromEntries(complete.filter(([name]) => names.includes(name as string))) as Fields;
}

function namesOfGiven(page: WidgetPage): string[] {
  return Object.entries(page).flatMap(([name, value]) => (value ? [name] : []));
}

function completeAnimation(animation?: Partial<WidgetAnimation>): WidgetAnimation {
  return {
    ...NO_ANIMATION,
    ...animation,
    appearance: animation?.appearance || 'none',
    disappearance: animation?.disappearance || 'none',
  };
}

/** With numbers for measures, and without the fields that are null: to the elements they are not given. */
function tidied(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(tidied);
  if (!isRecord(value)) return value;
  const given = Object.entries(value).filter(([, field]) => field !== null);
  return Object.fromEntries(
    given.map(([name, field]) => [
      name,
      MEASURE.test(name) && typeof field === 'string' ? Number.parseFloat(field) || 0 : tidied(field),
    ]),
  );
}

function isRecord(value: unknown): value is Fields {
  return typeof value === 'object' && value !== null;
}

function isList(value: unknown): value is WidgetElementProps[] {
  return Array.isArray(value) && value.every(isRecord);
}
