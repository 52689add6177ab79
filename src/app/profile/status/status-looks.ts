/** The class names of a rung, which a brand's CSS addresses: always, when it is passed, when it is the buyer's. */
type Classes = readonly [always: string, passed?: string, current?: string];

export interface StatusLook {
  icon: string;
  /** In place of the server's texts. */
  title?: string;
  close?: string;
  closeClass?: string;
  /** The glyph on the buyer's rung; without one it is ticked once the group is kept. */
  currentIcon?: string;
  classes: Record<'discount' | 'dot' | 'stick' | 'name' | 'terms', Classes>;
}

export const DEFAULT_STATUS_LOOK: StatusLook = {
  icon: 'app-icon-raiting',
  classes: {
    discount: [
      'discount-section__value',
      'discount-section__value_previous-group',
      'discount-section__value_current-group',
    ],
    dot: ['status-map__dot', 'status-map__dot_previous-group'],
    stick: ['status-map__stick', 'status-map__stick_previous-group', 'status-map__stick_current-group'],
    name: ['status-map__name', 'status-map__name_previous-group', 'status-map__name_current-group'],
    terms: ['status-map__terms-item'],
  },
};

export const ZURROW_STATUS_LOOK: StatusLook = {
  icon: 'app-icon-raiting',
  close: 'Закрыть',
  closeClass: 'close-btn-status',
  currentIcon: 'app-icon-zurrow status-map-item__current-icon-zrw',
  classes: {
    discount: ['status-map-item__discount', '', 'status-map-item__discount-current'],
    dot: ['dot', 'before-current-dot'],
    stick: ['stick', 'before-current-stick', 'stick-current'],
    name: ['status-map-item__name', 'previous-group', 'current-group'],
    terms: ['status-map-item__number', '', 'status-map-item__number-current'],
  },
};

export const CELVARO_STATUS_LOOK: StatusLook = {
  ...ZURROW_STATUS_LOOK,
  icon: 'app-icon-stats-chart',
  title: 'Статус',
  currentIcon: 'app-icon-celvaro-status status-map-item__current-icon',
};
