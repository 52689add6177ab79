import { HighlightPipe } from './highlight-pipe';
import { TruncatePipe } from './index';

describe('truncate', () => {
  it.each([
    ['Сырники', 7, true, 'Сырники'],
    ['Сырники с малиной', 10, false, 'Сырники с ...'],
    ['Сырники с малиной', 12, true, 'Сырники с...'],
    ['Сырникисмалиной', 5, true, 'Сырни...'],
  ])('%s at %i', (text, limit, wholeWords, shown) => {
    expect(new TruncatePipe().transform(text, limit, wholeWords)).toBe(shown);
  });
});

describe('highlight', () => {
  const mark = (text: unknown, search: unknown) => new HighlightPipe().transform(text, search);

  it('marks every occurrence in its own letters and takes the search as plain text', () => {
    expect(mark('Чай и ЧАЙ', 'чай')).toBe(
      '<span class="highlight">Чай</span> и <span class="highlight">ЧАЙ</span>',
    );
    expect(mark('Чай (0.5)', '(0.')).toBe('Чай <span class="highlight">(0.</span>5)');
  });

  it('leaves the text alone without a search', () => {
    expect([mark('Чай', ''), mark('Чай', undefined), mark(5, 'чай')]).toEqual(['Чай', 'Чай', 5]);
  });
});
