import { Component, signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { screenScale, touch } from '../../../testing/finger';
import { RefresherComponent, type RefreshEvent } from './index';

@Component({
  imports: [RefresherComponent],
  template: `
    <div class="page" style="position: relative; height: 600px; touch-action: pan-y">
      <app-refresher [allowRefresher]="atTop()" (onRefresh)="started.push($event)" />
    </div>
  `,
})
class Page {
  readonly atTop = signal(true);
  readonly started: RefreshEvent[] = [];
}

const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));

describe('a page that is pulled down', () => {
  let fixture: ComponentFixture<Page>;
  let page: HTMLElement;
  const badge = () => page.querySelector<HTMLElement>('app-refresher')!;
  const isIdle = () => !/pull-to-refresh--/.test(page.className);

  /** The finger goes to each distance in turn, counted from its first move. */
  async function pull(...distances: number[]): Promise<void> {
    const start = 100;
    const firstMove = 40; // a browser reports no move before some 15 px
    await touch('touchStart', 100, start);
    // half a pixel more, as the runner's scale leaves fractions
    for (const distance of [0, ...distances])
      await touch('touchMove', 100, start + (firstMove + distance + (distance && 0.5)) / screenScale());
    await pause(50);
  }

  beforeEach(async () => {
    fixture = TestBed.createComponent(Page);
    await fixture.whenStable();
    page = fixture.nativeElement.querySelector('.page');
  });

  it.each([
    { by: [149], reloads: 0 },
    { by: [150], reloads: 1 },
    { by: [180, 100], reloads: 0 },
  ])('by $by px reloads $reloads times when it is let go', async ({ by, reloads }) => {
    await pull(...by);
    expect(page.classList).toContain(`pull-to-refresh--${reloads ? 'reached' : 'pulling'}`);
    await touch('touchEnd');
    expect(fixture.componentInstance.started).toHaveLength(reloads);
    if (!reloads) await vi.waitUntil(isIdle);
  });

  it('goes back when the phone takes the finger away', async () => {
    await pull(100);
    await touch('touchCancel');
    await vi.waitUntil(isIdle);
  });

  it('turns, shows and lowers its badge as the pull grows', async () => {
    await pull(75);
    const { opacity, transform } = badge().style;
    expect(Number(opacity)).toBeCloseTo(0.125, 1);
    expect(transform).toMatch(/30(\.\d+)?px\) rotate\(4[5-6]/);
  });

  it('ignores pulls until the reload has ended, then can be pulled again', async () => {
    const { started } = fixture.componentInstance;
    await pull(200);
    await touch('touchEnd');
    await pull(200);
    await touch('touchEnd');
    expect(started).toHaveLength(1);
    expect(page.classList).toContain('pull-to-refresh--refreshing');
    expect(badge().style.transform).toContain('60px');

    started[0].target.hideRefresher();
    await vi.waitUntil(isIdle);
    await pull(200);
    await touch('touchEnd');
    expect(started).toHaveLength(2);
  });

  it('only scrolls while it is not at its top', async () => {
    fixture.componentInstance.atTop.set(false);
    await fixture.whenStable();
    await pull(200);
    expect(isIdle()).toBe(true);
    await touch('touchEnd');
  });

  it('reloads by the keyboard too', () => {
    const button = badge().querySelector('button')!;
    button.focus();
    expect(getComputedStyle(badge()).opacity).toBe('1');
    button.click();
    expect(fixture.componentInstance.started).toHaveLength(1);
  });
});
