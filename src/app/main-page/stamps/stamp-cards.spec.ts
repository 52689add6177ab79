import { TestBed } from '@angular/core/testing';
import type { Type } from '@angular/core';
import { ModalCtrlService } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { NavigationActionService } from '../../shell/actions';
import { renderPage } from '../../../testing';
import type { CommonShtampsBlock, ShtampCounterValue, ShtampsItem } from '../data';
import { KvrDefaultRedesignedBlockShtampsComponent } from './kvr-default-redesigned-block-shtamps-component';
import { KvrDefaultShtampsMoreModalComponent } from './kvr-default-shtamps-more-modal-component';
import { KvrOlvastBlockShtampsComponent } from './kvr-olvast-block-shtamps-component';
import { KvrZurrowRedesignedBlockShtampsComponent } from './kvr-zurrow-redesigned-block-shtamps-component';
import { KvrZurrowShtampsMoreModalComponent } from './kvr-zurrow-shtamps-more-modal-component';
import { groupBySalePoint, type ShtampsSalePointGroup } from './shtamps-sale-point-group';

const ABONEMENT = 'Кофейный абонемент';
type Counters = [salePoint: string | undefined, value: number, expire_at?: number][];

/** A promotion of six places for stamps and the seventh for the present. */
function promotion(name: string, counters: Counters = [], more: Partial<ShtampsItem> = {}): ShtampsItem {
  return {
    type: 'shtamps',
    title: name,
    shtamps_options: { promotion_title: name, promotion_description: `Правила: ${name}`, logo: 'coffee' },
    counter: { max_value: 7 },
    counter_value: counters.map(([sale_point_name, value, expire_at]): ShtampCounterValue => ({
      sale_point_name,
      value,
      expire_at,
    })),
    ...more,
  };
}

const common = (data: ShtampsItem[]): CommonShtampsBlock => ({ ...data[0], data, isCommon: true });

/** The texts as they are read, one after the other. */
function words(element: Element): string {
  const texts = document.createNodeIterator(element, NodeFilter.SHOW_TEXT);
  const found: string[] = [];
  while (texts.nextNode()) found.push(texts.referenceNode.textContent!);
  return found.join(' ').replace(/\s+/g, ' ').trim();
}

describe('stamp cards', () => {
  const openModal = vi.fn();
  const salePointList = vi.fn();
  const closeModal = vi.fn();
  const doAction = vi.fn();

  function draw(component: Type<unknown>, inputs: Record<string, unknown>): HTMLElement {
    TestBed.resetTestingModule();
    const { nativeElement } = renderPage(component, {
      inputs,
      providers: [
        { provide: NavService, useValue: { openModal, salePointList } },
        {
          provide: ModalCtrlService,
          useValue: { closeSheetOf: (_: Element, answer: unknown) => closeModal(answer) },
        },
        { provide: NavigationActionService, useValue: { doAction } },
      ],
    });
    return nativeElement;
  }
  const drawCard = (component: Type<unknown>, promotions: ShtampsItem[]) =>
    draw(component, { block: common(promotions) });
  const tiles = (card: Element) => [...card.querySelectorAll('app-shtamp-tile')].map(words);
  const openedDetails = () => openModal.mock.lastCall![2] as { title: string; data: ShtampsSalePointGroup[] };

  beforeEach(() => vi.resetAllMocks());

  it('sums up the last three promotions under the title of the first', () => {
    const card = drawCard(KvrDefaultRedesignedBlockShtampsComponent, [
      promotion('Пицца', [['Север', 1]]),
      promotion('Суп'),
      promotion('Кофе', [
        ['Север', 2],
        ['Юг', 5],
      ]),
      promotion('Чай', [], { counter_value: undefined }),
      promotion('Сок', [], { counter: undefined }),
    ]);
    expect(words(card)).toMatch(/^Пицца Подробнее/);
    expect(tiles(card)).toEqual(['Кофе 2/6', 'Чай 0/6', 'Сок 0/0']);
  });

  it.each([
    { value: 2, filled: 2 },
    { value: 6, filled: 7 }, // with the present
    { value: 8, filled: 6 }, // a wrong count of the server makes no present
  ])(
    'has a place for every stamp of the only promotion: $filled are filled at $value',
    ({ value, filled }) => {
      const options = { logo: 'coffee', surprise_logo: 'surprise1' };
      const card = drawCard(KvrDefaultRedesignedBlockShtampsComponent, [
        promotion('Кофе', [['Север', value]], { shtamps_options: options }),
      ]);
      expect(card.querySelectorAll('.place')).toHaveLength(7);
      expect(card.querySelectorAll('.place.on')).toHaveLength(filled);
    },
  );

  it('lists every promotion at every sale point, and those with numbers for names first', () => {
    const groups = groupBySalePoint([
      promotion('Кофе', [
        ['Север', 2],
        ['12', 1],
      ]),
      promotion('Чай', [
        [undefined, 4],
        ['constructor', 3],
      ]),
      promotion('Суп'),
    ]);
    const counts = groups.map(({ salePoint, data }) => [salePoint, ...data.map((row) => row.value)]);
    expect(counts).toEqual([
      ['12', 1, 0, 0],
      ['Север', 2, 0, 0],
      ['', 4, 0, 0],
      ['constructor', 3, 0, 0],
    ]);
    expect(groups[2].data.map((row) => row.shortTitle)).toEqual(['Чай', 'Кофе', 'Суп']);
    expect(groupBySalePoint([promotion('Кофе'), promotion('Чай')])).toMatchObject([
      { salePoint: '', data: [{ value: 0, maxValue: 6 }, { value: 0 }] },
    ]);
  });

  describe('with a coffee subscription', () => {
    const card = (promotions: ShtampsItem[]) =>
      drawCard(KvrZurrowRedesignedBlockShtampsComponent, promotions);

    it.each([
      { promotions: [ABONEMENT, 'А', 'Б'], shown: ['А 0/6', 'Б 0/6', `${ABONEMENT} 6/6`] },
      { promotions: [ABONEMENT, 'А', 'Б', 'В'], shown: ['А 0/6', 'Б 0/6', 'В 0/6'] },
    ])('of $promotions shows $shown', ({ promotions, shown }) => {
      expect(tiles(card(promotions.map((name) => promotion(name))))).toEqual(shown);
    });

    it.each<{ counters: Counters; left: number }>([
      {
        counters: [
          ['Север', 2, 200],
          ['Юг', 1, 100],
        ],
        left: 5,
      },
      {
        counters: [
          ['Север', 3, 100],
          ['Юг', 1, 200],
        ],
        left: 3,
      },
      {
        counters: [
          ['Север', 3, 100],
          ['Юг', 1, 100],
        ],
        left: 5,
      },
    ])('counts down what expires first: $left are left of $counters', ({ counters, left }) => {
      expect(tiles(card([promotion('А'), promotion(ABONEMENT, counters)]))[1]).toBe(`${ABONEMENT} ${left}/6`);
    });

    it('tells of the subscription alone, or of all the others', () => {
      const buttons = card([promotion(ABONEMENT), promotion('А'), promotion('Б')]).querySelectorAll('button');
      const told = (button: HTMLButtonElement) => {
        button.click();
        const [{ isAbonement, data }] = openedDetails().data;
        return [isAbonement, ...data.map((row) => row.shortTitle)];
      };
      expect([...buttons].map(told)).toEqual([
        [false, 'А', 'Б'],
        [false, 'А', 'Б'],
        [true, ABONEMENT],
      ]);
    });
  });

  describe('the details', () => {
    const button = (element: Element, text: string) =>
      [...element.querySelectorAll('button')].find((found) => words(found) === text)!;
    const coffee = (...counters: Counters) => groupBySalePoint([promotion('Кофе', counters)]);

    it('show three sale points, and the rules of one promotion at one of them', async () => {
      const data = coffee(['Север', 6], ['Юг', 4], ['Запад', 1], ['Восток', 1]);
      const details = draw(KvrDefaultShtampsMoreModalComponent, { title: 'Кофе', data });
      const rows = () => [...details.querySelectorAll('li')].map(words);
      const closed = ['Кофе 6/6 Подробнее', 'Кофе 4/6 Подробнее', 'Кофе 1/6 Подробнее'];
      expect(rows()).toEqual(closed);

      const second = details.querySelectorAll('li')[1];
      button(second, 'Подробнее').click();
      const open = 'Кофе скоро 4/6 Правила акции Свернуть Правила: Кофе';
      await vi.waitFor(() => expect(rows()).toEqual([closed[0], open, closed[2]]));
      button(second, 'Свернуть').click();
      await vi.waitFor(() => expect(rows()).toEqual(closed));
      button(details, 'Подробнее').click();
      await vi.waitFor(() => expect(rows()[0]).toContain('заберите подарок'));
    });

    it('of a subscription show what is left and where it holds', () => {
      const [north] = coffee(['Север', 2]);
      const drawn = (...data: ShtampsSalePointGroup[]) =>
        words(draw(KvrZurrowShtampsMoreModalComponent, { data }).querySelector('li')!);
      expect(drawn({ ...north, isAbonement: true })).toBe('Кофе 4/6 Место проведения акции Подробнее Север');
      expect(drawn({ ...north, isAbonement: true }, north)).toBe('Кофе 2/6 Правила начисления Правила: Кофе');
    });

    it('lead to the map and then close', async () => {
      const done: string[] = [];
      salePointList.mockImplementation(async (asList: boolean) => void done.push(asList ? 'list' : 'map'));
      closeModal.mockImplementation(async () => void done.push('closed'));
      button(draw(KvrZurrowShtampsMoreModalComponent, { data: coffee() }), 'Кофейни').click();
      await vi.waitFor(() => expect(done).toEqual(['map', 'closed']));
    });
  });

  it('a banner shows the number of stamps, and follows the link of the promotion', () => {
    const tap = (shtamps_options: ShtampsItem['shtamps_options']) => {
      const banner = drawCard(KvrOlvastBlockShtampsComponent, [
        promotion('Кофе', [['Север', 4]], { shtamps_options }),
      ]);
      banner.querySelector('button')!.click();
      return words(banner);
    };
    expect(tap(undefined)).toBe('4');
    expect(openModal).not.toHaveBeenCalled();
    tap({ link: 'content_item', link_params: '15' });
    expect(openModal).toHaveBeenCalledWith('ContentShowModal', { cssClass: 'auto-height' }, { itemId: '15' });
    tap({ link: 'sale_point_list' });
    expect(doAction).toHaveBeenCalledExactlyOnceWith({ action: 'sale_point_list', action_param: undefined });
  });
});
