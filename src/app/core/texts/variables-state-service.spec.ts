import { TestBed } from '@angular/core/testing';
import { VariablesStateService } from './variables-state-service';
import { VarTextPipe } from './var-text-pipe';

describe('texts of the app', () => {
  let texts: VariablesStateService;
  let warn: ReturnType<typeof vi.spyOn>;

  beforeEach(() => {
    warn = vi.spyOn(console, 'warn').mockImplementation(() => undefined);
    texts = TestBed.inject(VariablesStateService);
  });
  afterEach(() => vi.restoreAllMocks());

  it.each<{ key: string; server?: Record<string, string>; text: string }>([
    { key: 'global.errorLabel', text: 'Ошибка' },
    { key: 'global.errorLabel', server: { 'global.errorLabel': 'Ой' }, text: 'Ой' },
    { key: 'global.errorLabel', server: { 'global.errorLabel': '' }, text: 'Ошибка' },
    { key: 'rating-write-message.shop-type', server: { 'rating-write-message.shop-type': 'a' }, text: 'a' },
    { key: 'ratingWriteMessage.shopType', server: { 'rating-write-message.shop-type': 'a' }, text: 'a' },
    // one key is also the start of others: the longer ones win, whatever comes first
    { key: 'a.b.c', server: { 'a.b': 'short', 'a.b.c': 'long' }, text: 'long' },
    { key: 'a.b.c', server: { 'a.b.c': 'long', 'a.b': 'short' }, text: 'long' },
    { key: '__proto__.polluted', server: { '__proto__.polluted': 'a name' }, text: 'a name' },
  ])('$key is "$text" with $server from the server', ({ key, server, text }) => {
    if (server) texts.setVariables(server);
    expect(texts.getVariable(key)).toBe(text);
    expect(Object.hasOwn(Object.prototype, 'polluted')).toBe(false);
    expect(warn).not.toHaveBeenCalled();
  });

  it.each(['no.such-key', 'statusGroupWord.11', 'constructor', 'global', 'global.errorLabel.length'])(
    '%s has no text: the place stays empty and the console names it',
    (key) => {
      expect(texts.getVariable(key)).toBe('');
      expect(warn).toHaveBeenCalledWith('Cannot resolve variable by path: ' + key);
    },
  );

  it('replaces a group that comes again and keeps the others, and streams follow', () => {
    const seen: unknown[] = [];
    texts.setTessivalVariables({ global: { yesLabel: 'Ага', noLabel: 'Не' }, shop: { title: 'Меню' } });
    texts.getReactiveVariable('global.noLabel').subscribe((text) => seen.push(text));
    texts.setTessivalVariables({ global: { yesLabel: 'Угу' } });

    expect(seen).toEqual(['Не', undefined]);
    expect(texts.getVariables()).toEqual({ global: { yesLabel: 'Угу' }, shop: { title: 'Меню' } });
  });

  it.each([
    ['Вам начислено {{bonus_amount}} бонусов', { bonus_amount: 150 }, 'Вам начислено 150 бонусов'],
    ['Вам начислено {{bonus_amount}} бонусов', { bonus_amount: 0 }, 'Вам начислено {{bonus_amount}} бонусов'],
    ['{{item.name}} и {{item.name}}', { item: { name: 'суп' } }, 'суп и суп'],
    ['Цена {{price}}', { price: '$& и $1' }, 'Цена $& и $1'],
    ['{{item.name}}', {}, '{{item.name}}'],
  ])('fills "%s" from %o', (text, values, filled) => {
    texts.setVariables({ 'a.text': text });
    expect(TestBed.inject(VarTextPipe).transform('a.text', values)).toBe(filled);
  });
});
