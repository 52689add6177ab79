import { computed, DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { holdClock } from '../../../testing';
import { BaseStateService, type LoadOptions } from './base-state-service';
import { CacheStateService } from './cache-state-service';
import { Latest } from './latest';

class Store extends BaseStateService<{ loading: boolean; list: string[] | null; wrong: string }> {
  constructor() {
    super({ loading: false, list: null, wrong: '' });
  }
}

function setUp() {
  const clock = holdClock('2026-03-01');
  const store = TestBed.runInInjectionContext(() => new Store());
  const next = vi.fn();
  const source = vi.fn((reply: string, ms = 0) => new Promise<string>((done) => setTimeout(done, ms, reply)));
  const load = (reply: string, options: Partial<LoadOptions<string>> & { takes?: number } = {}) =>
    store.runObservable({
      source$: () => source(reply, options.takes),
      next,
      destroyRef: TestBed.inject(DestroyRef),
      ...options,
    });
  return { clock, store, next, source, load, cache: TestBed.inject(CacheStateService) };
}

it('what is derived from a page store follows it', () => {
  const { store } = setUp();
  const count = computed(() => store.getProp('list')?.length);
  expect(count()).toBeUndefined();
  store.updateState('list', ['tea']);
  expect(count()).toBe(1);
});

describe('a load of a page store', () => {
  it('that is overtaken delivers nothing, and leaves the flag to the later one', async () => {
    const { clock, store, next, load } = setUp();
    const latest = new Latest();
    void load('old', { latest, takes: 600 });
    void load('new', { latest, takes: 900 });
    await clock.pass(600);
    expect(store.getProp('loading')).toBe(true);
    await clock.pass(300);
    expect([next.mock.calls, store.getProp('loading')]).toEqual([[['new']], false]);
  });

  it('that another page began later is kept, and so is what was removed meanwhile: gone', async () => {
    const { clock, load, cache } = setUp();
    const asked = { cacheId: 'list', isForceCache: true };
    void load('old', { ...asked, takes: 900 });
    void load('new', { ...asked, takes: 600 });
    await clock.pass(900);
    expect(cache.getCache('list')).toBe('new');
    void load('without what was added', asked);
    cache.deleteCache('list');
    await clock.pass(500);
    expect(cache.checkCache(false, 'list')).toBe(false);
  });

  it('fails when its reply cannot be read, and does not keep that reply', async () => {
    const { clock, store, next, load, cache } = setUp();
    const error = vi.fn();
    next.mockImplementation(() => JSON.parse('{'));
    const failed = expect(load('odd', { error, cacheId: 'list' })).rejects.toThrow(SyntaxError);
    await clock.pass(500);
    await failed;
    expect([error.mock.calls.length, store.getProp('loading')]).toEqual([1, false]);
    expect(cache.checkCache(false, 'list')).toBe(false);
  });

  it('shows its loading flag for at least 500 ms, and no longer than a slower server needs', async () => {
    const { clock, store, next, load } = setUp();

    void load('quick', { takes: 100 });
    await clock.pass(499);
    expect([next.mock.calls.length, store.getProp('loading')]).toEqual([0, true]);
    await clock.pass(1);
    expect([next.mock.calls.length, store.getProp('loading')]).toEqual([1, false]);

    void load('slow', { takes: 800 });
    await clock.pass(799);
    expect(next).toHaveBeenCalledTimes(1);
    await clock.pass(1);
    expect(next).toHaveBeenLastCalledWith('slow');
  });

  it('takes a live reply of the same id from memory, unless forced, without an id or without a lifetime', async () => {
    const { clock, next, source, load } = setUp();
    const run = async (reply: string, options: Partial<LoadOptions<string>>) => {
      const done = load(reply, options);
      await clock.pass(500);
      await done;
      return next.mock.lastCall?.[0];
    };

    expect(await run('first', { cacheId: 'a' })).toBe('first');
    expect(await run('second', { cacheId: 'a' })).toBe('first');
    expect(await run('third', { cacheId: 'a', isForceCache: true })).toBe('third');
    expect(await run('fourth', { cacheId: 'a', timeCacheSeconds: 0 })).toBe('fourth');
    expect(await run('fifth', {})).toBe('fifth');
    expect(await run('sixth', {})).toBe('sixth');
    expect(await run('seventh', { cacheId: 'a' })).toBe('third');
    await clock.pass(300_000);
    expect(await run('eighth', { cacheId: 'a' })).toBe('eighth');
    expect(source).toHaveBeenCalledTimes(6);
  });

  it('takes no reply to another question, and forgets all those of an id together', async () => {
    const { clock, next, load, cache } = setUp();
    const ask = async (time: string, reply: string) => {
      void load(reply, { cacheId: 'menu', question: { time, place: 'centre' } });
      await clock.pass(500);
      return next.mock.lastCall?.[0];
    };
    expect([await ask('12:00', 'lunch'), await ask('19:00', 'dinner')]).toEqual(['lunch', 'dinner']);
    expect([await ask('12:00', 'new'), await ask('19:00', 'new')]).toEqual(['lunch', 'dinner']);
    cache.deleteCache('menu');
    expect([await ask('12:00', 'new'), await ask('19:00', 'newer')]).toEqual(['new', 'newer']);
  });

  it('is dropped with its owner, and keeps nothing that was asked for before everything was forgotten', async () => {
    const { clock, store, next, load, cache } = setUp();
    void load('for the last buyer', { cacheId: 'a' });
    cache.clearAll();
    await clock.pass(500);
    expect(cache.checkCache(false, 'a')).toBe(false);

    next.mockClear();
    const settled = vi.fn();
    void load('for a closed page', { cacheId: 'b' }).finally(settled);
    TestBed.resetTestingModule();
    await clock.pass(1000);
    expect(next).not.toHaveBeenCalled();
    expect(settled).not.toHaveBeenCalled();
    expect(store.getProp('loading')).toBe(false);
  });

  it('fails with the failure, after telling it, and takes only a boolean as its loading flag', async () => {
    const { store, load } = setUp();
    const consoleError = vi.spyOn(console, 'error').mockReturnValue();
    const error = vi.fn();
    const failing = { source$: () => Promise.reject(new Error('down')), error };

    await expect(load('', failing)).rejects.toThrow('down');
    expect(error).toHaveBeenCalledOnce();
    expect(store.getProp('loading')).toBe(false);

    store.setLoading(true, 'wrong');
    expect(store.getProp('wrong')).toBe('');
    expect(consoleError).toHaveBeenCalledWith(expect.stringContaining('Unprocessable state key - wrong'));
  });
});

it('a change of city forgets every reply but those of the buyer', () => {
  const { cache } = setUp();
  const ids = ['status', 'buyerInfo', 'acquiringCards', 'acquiringCards-5', 'productList-7'];
  ids.forEach((cacheId) => cache.setCache({ cacheId, response: cacheId, timeCacheSeconds: 9 }));

  cache.clearCacheWhenCityChanged();

  expect(ids.filter((id) => cache.checkCache(false, id))).toEqual(['status', 'buyerInfo', 'acquiringCards']);
});
