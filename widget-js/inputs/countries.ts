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
