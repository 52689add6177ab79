/*
 * Checks how typed words are matched with names despite differences in case, accents, punctuation
 * and invisible signs, and how place words are dropped from addresses.
 */
import { isFound, plainName, typedPlace } from './typed-search';

it.each([
  ['Зелёный чай', ['зеленый чай', 'ЧАЙ ', ' зел', 'чай\u00a0', 'зелёный', 'чаи\u0306']],
  ['Пицца «Маргарита»', ['пицца маргарита', 'маргарита, пицца', '«', ' ', '']],
  ['Coca-Cola 0,5 л', ['coca cola', 'cola 0.5']],
  ['ул. Ленина, 10', ['ленина 10', 'Ул Ленина']],
  ['Крем-брюле́', ['крем брюле']],
  ['Crème brûlée', ['creme brulee', 'brûlée']],
  ['Капу\u00adчино', ['капучино']],
  ['Ғалия Қазақ', ['қазақ']],
])('"%s" is found by %j', (name, typed) => {
  // Collects the spellings that were not found, so that a failure shows them by name.
  expect(typed.filter((text) => !isFound(name, text))).toEqual([]);
});

// "й" must not match "и", each typed word has to occur, and a missing name holds no word.
it.each([
  ['Зелёный чай', 'чаи'],
  ['Зелёный чай', 'чай с лимоном'],
  [undefined, 'чай'],
])('"%s" is not found by "%s"', (name, typed) => {
  expect(isFound(name, typed)).toBe(false);
});

it('takes two spellings of a city for one name, and bare signs for none', () => {
  expect(plainName('Санкт-Петербург')).toBe(plainName('санкт петербург '));
  expect(plainName('Королёв')).toBe(plainName('КОРОЛЕВ'));
  expect(plainName(' — ')).toBe('');
});

// Place words go only while another word remains. "ул д" consists of nothing else, so its last
// word is kept.
it.each([
  ['ул. Ленина, д. 10', 'ленина 10'],
  ['проспект Мира', 'мира'],
  ['г. Казань', 'казань'],
  ['ул д', 'д'], // its name is still being typed
  ['Улица', 'улица'],
])('looks for the place "%s" by "%s"', (typed, words) => {
  expect(typedPlace(typed)).toBe(words);
});
