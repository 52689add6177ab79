import { holdClock } from '../../../testing';
import { InitializableService } from './initializable-service';

class Step extends InitializableService {
  constructor(
    private readonly log: string[],
    private readonly name: string,
    waitFor?: InitializableService[],
    private readonly end: 'resolve' | 'reject' | 'never' = 'resolve',
  ) {
    super(name, waitFor);
  }

  protected override doInit(): void {
    this.log.push(this.name);
    if (this.end === 'resolve') this.initResolve();
    if (this.end === 'reject') this.initReject(new Error('no'));
  }
}

describe('the start of a service', () => {
  it('comes at the end of the step with an empty list, after all queued work without one, and behind those it waits for', async () => {
    const clock = holdClock('2026-03-01');
    const log: string[] = [];
    const free = new Step(log, 'free');
    new Step(log, 'behind free', [free]);
    new Step(log, 'empty list', []);
    setTimeout(() => log.push('queued later'));

    log.push('constructed');
    await clock.pass(1);

    expect(log).toEqual(['constructed', 'empty list', 'free', 'behind free', 'queued later']);
  });

  it('tells once after 10 s which service never came up, and those behind a refused one wait on', async () => {
    const clock = holdClock('2026-03-01');
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    const refused = new Step([], 'refused', [], 'reject');
    const started: string[] = [];
    new Step(started, 'behind', [refused]);
    new Step([], 'stuck', [], 'never');
    new Step([], 'good', []);

    await clock.pass(60_000);

    expect(started).toEqual([]);
    expect(warn.mock.calls.flat()).toEqual(['refused init rejected', 'behind init wait', 'stuck init wait']);
    await expect(refused.ready()).rejects.toThrow('no');
  });
});
