/*
 * Types the texts of a row one after another into a single search and compares the names, in their
 * order, with those expected after the last text.
 */
import { ContactSearch } from './contact-search';

it.each([
  [[], 'Анна Антон Иван Семён'],
  [['а'], 'Антон Анна Иван'],
  [['а', 'ан', 'ант'], 'Антон'],
  [['ант', 'ан'], 'Антон Анна Иван'],
  [['ант', 'Иван'], 'Иван'],
  [['ив', 'ив-'], 'Иван'],
  [['Иван '], 'Иван'],
  [['семен'], 'Семён'],
  [['79001'], 'Антон'],
  [['ив', ''], 'Анна Антон Иван Семён'],
])('typing %j among the contacts finds %s', (texts: string[], names) => {
  const search = new ContactSearch();
  // The phones follow this order, from 79000 for Иван to 79003 for Семён, so 79001 finds Антон.
  search.setContacts(['Иван', 'Антон', 'Анна', 'Семён'].map((name, n) => ({ name, phone: `7900${n}` })));
  for (const text of texts) search.search(text);
  expect(search.contactList().map(({ name }) => name)).toEqual(names.split(' '));
});
