import { ResolverLoader, type LoaderTarget } from './resolver-loader';

class Target implements LoaderTarget {
  text = '';
  loader?: { reload(): Promise<unknown> };
  onLoadCallback = vi.fn((target: Target) => target.text);
  setLoader(loader: { reload(): Promise<unknown> }): void {
    this.loader = loader;
  }
}

describe('ResolverLoader', () => {
  let loads: ResolverLoader<Target, string>[];
  let target: Target;

  beforeEach(async () => {
    loads = [];
    target = new Target();
    const first = new ResolverLoader<Target, string>(
      target,
      { id: '5' },
      false,
      (loader) => loads.push(loader),
      (filled, text) => (filled.text = text),
    );
    first.resolve('one');
    expect(await first.promise).toBe(target);
  });

  it('fills the target before the page hears of it, and again at each reload', async () => {
    const reloaded = target.loader!.reload();
    expect([loads[1].isReloading, loads[1].params]).toEqual([true, { id: '5' }]);
    loads[1].resolve('two');
    await reloaded;
    expect(target.onLoadCallback.mock.results.map(({ value }) => value)).toEqual(['one', 'two']);
  });

  it('keeps what it has when a reload fails, or is overtaken by a newer one', async () => {
    const failed = target.loader!.reload();
    loads[1].reject(new Error('no connection'));
    await expect(failed).rejects.toThrow('no connection');
    expect(target.text).toBe('one');

    const older = target.loader!.reload();
    void target.loader!.reload();
    loads[3].resolve('newest');
    loads[2].resolve('overtaken');
    await older;
    expect(target.text).toBe('newest');
  });
});
