import { Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { provideKit } from '../kit';
import { Subject } from 'rxjs';
import { page } from 'vitest/browser';
import { touch } from '../../../testing/finger';
import { AREAS } from '../areas';
import { ModalCtrlService, type ModalOptions } from './modal-ctrl-service';
import { ModalSwipeToCloseDirective } from './modal-swipe-to-close-directive';

@Component({
  imports: [IonContent, IonFooter, IonHeader, ModalSwipeToCloseDirective],
  template: `
    <ion-header><p id="title">Оферта</p></ion-header>
    <ion-content appModalSwipeToClose [viewWillEnterEvent]="entered$" [autoHeight]="autoHeight()">
      <div id="text" [style.height.px]="textHeight()">Текст</div>
    </ion-content>
    <ion-footer><p id="close">Закрыть</p></ion-footer>
  `,
  styles: `
    p {
      height: 40px;
      margin: 0;
    }
    .fixed {
      flex: none;
      height: 500px;
    }
  `,
})
class Sheet {
  readonly textHeight = input(2000);
  readonly autoHeight = input(false);
  readonly entered$ = new Subject<void>();
  ionViewWillEnter(): void {
    this.entered$.next();
  }
}

const element = (selector: string) => document.querySelector<HTMLElement>(selector)!;
const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));
const scroller = () => element('ion-content').shadowRoot!.querySelector<HTMLElement>('.inner-scroll')!;
const sheet = () => element('ion-modal').shadowRoot!.querySelector<HTMLElement>('.modal-wrapper')!;

/** Puts a finger on an element, moves it down and lets go, or holds it there. */
async function drag(selector: string, by: number, { hold = false } = {}): Promise<void> {
  const box = element(selector).getBoundingClientRect();
  const [x, y] = [box.x + 100, box.y + 20];
  await touch('touchStart', x, y);
  for (let moved = 0; moved !== by;) {
    moved += Math.sign(by) * Math.min(25, Math.abs(by - moved));
    await touch('touchMove', x, y + moved);
    await pause(16);
  }
  if (!hold) await touch('touchEnd', x, y + by);
  await pause(50);
}

describe('a sheet that is dragged', () => {
  let modals: ModalCtrlService;
  let isClosed: boolean;

  async function open(options: ModalOptions = {}, properties = {}): Promise<void> {
    isClosed = false;
    const isShown = new Promise((done) => addEventListener('ionModalDidPresent', done, { once: true }));
    void modals.openModal('CrossModal', options, properties).then(() => (isClosed = true));
    await isShown;
    await pause(150);
  }

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideKit(),
        { provide: AREAS, useValue: [{ sheets: { CrossModal: async () => Sheet } }] },
      ],
    });
    modals = TestBed.inject(ModalCtrlService);
  });
  afterEach(() => modals.removeAllModals());

  it.each([
    { on: 'ion-content', scrolledBy: 0, by: 99, closes: false },
    { on: 'ion-content', scrolledBy: 0, by: 101, closes: true },
    { on: 'ion-content', scrolledBy: 200, by: 600, closes: false }, // this drag only scrolls
    { on: 'ion-footer', scrolledBy: 200, by: 50, closes: false },
    { on: 'ion-footer', scrolledBy: 200, by: 51, closes: true },
  ])(
    'with 500 px of content in sight, scrolled by $scrolledBy, and $by px on $on: closes is $closes',
    async ({ on, scrolledBy, by, closes }) => {
      await open();
      element('ion-content').classList.add('fixed');
      scroller().scrollTop = scrolledBy;
      await drag(on, by);
      if (closes) return void (await vi.waitUntil(() => isClosed));
      await pause(400);
      expect(isClosed).toBe(false);
      expect(sheet().getBoundingClientRect().bottom).toBe(innerHeight);
    },
  );

  it('follows the finger down, never above its place, and comes back when it may not close', async () => {
    await open({ canDismiss: async () => false });
    await drag('ion-content', 200, { hold: true });
    expect(sheet().style.bottom).toBe('-200px');
    await touch('touchMove', 100, 0);
    await pause(50);
    expect(sheet().style.bottom).toBe('0px');
    await touch('touchEnd', 100, 0);

    await drag('ion-content', 300);
    expect(isClosed).toBe(false);
    expect(sheet().style.bottom).toBe('0px');
  });

  it('moves by its header while the content is scrolled down', async () => {
    await open();
    scroller().scrollTop = 200;
    await drag('ion-header', 600);
    await vi.waitUntil(() => isClosed);
  });

  it.each([
    { cssClass: 'small-height', share: 0.45 },
    { cssClass: 'medium-height', share: 0.7 },
    { cssClass: 'large-height', share: 0.9 },
    { cssClass: 'auto-height', share: 0.9 },
  ] as const)('takes its share of the screen as $cssClass', async ({ cssClass, share }) => {
    await open({ cssClass });
    expect(sheet().clientHeight).toBeCloseTo(share * innerHeight, -0.5);
    expect(scroller().scrollHeight).toBeGreaterThan(scroller().clientHeight);
  });

  it('grows on a low screen as its content needs it, up to its height on a common one, as medium-height', async () => {
    const [width, height] = [innerWidth, innerHeight];
    await page.viewport(375, 667);
    await open({ cssClass: 'medium-height' }, { textHeight: 100 });
    const lowest = sheet().clientHeight;
    const gap = innerHeight - element('#close').getBoundingClientRect().bottom;
    element('#text').style.height = '2000px';
    const highest = sheet().clientHeight;
    await page.viewport(width, height);
    expect([lowest, gap, highest]).toEqual([467, 0, 580]);
  });

  it.each([{ cssClass: 'auto-height' }, { cssClass: 'large-height', autoHeight: true }] as const)(
    'is as high as its content with %o, also when the content changes',
    async ({ cssClass, ...properties }) => {
      await open({ cssClass }, { textHeight: 300, ...properties });
      const height = sheet().clientHeight;
      expect(scroller().scrollHeight).toBe(scroller().clientHeight);
      element('#text').style.height = '350px';
      expect(sheet().clientHeight).toBe(height + 50);
    },
  );
});
