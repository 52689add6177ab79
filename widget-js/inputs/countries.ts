export interface Country {
  value: string;
  /** the dialling code with its plus sign */
  code: string;
  label: string;
}

export const COUNTRIES: readonly Country[] = [
  { value: 'AZ', code: '+994', label: 'Азербайджан' },
  { value: 'AM', code: '+374', label: 'Армения' },
  { value: 'BY', code: '+375', label: 'Белоруссия' },
  { value: 'KZ', code: '+7', label: 'Казахстан' },
  { value: 'KG', code: '+996', label: 'Киргизия' },
  { value: 'MD', code: '+373', label: 'Молдавия' },
  { value: 'TJ', code: '+992', label: 'Таджикистан' },
  { value: 'UZ', code: '+998', label: 'Узбекистан' },
];

/** How many digits a number has behind its dialling code. */
export const NUMBER_LENGTHS: Partial<Record<string, number>> = {
  '+994': 9,
  '+374': 8,
  '+375': 9,
  '+7': 10,
  '+996': 9,
  '+373': 8,
  '+992': 9,
  '+998': 9,
};
