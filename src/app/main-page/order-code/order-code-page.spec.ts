import { ModalCtrlService } from '../../core/modals';
import { type DrawnCode, OrderCodeService } from '../../core/payment-code';
import { type AcquiringCard, ApiService } from '../../core/server';
import { CartStateService } from '../../order/params';
import { renderPage } from '../../../testing';
import { OrderCodePage } from './order-code-page';

const card = (id: string, is_recurrent = true): AcquiringCard => ({
  id,
  card_type: 'МИР',
  card_number: id,
  is_recurrent,
});
const number = (content: string): DrawnCode => ({ kind: 'number', content });

describe('OrderCodePage', () => {
  const getCodeHtml = vi.fn<(type: number, cardId?: string) => Promise<DrawnCode[]>>();
  const openModal = vi.fn();
  let cards: AcquiringCard[];

  function open(inputs: Record<string, unknown>) {
    const { nativeElement } = renderPage(OrderCodePage, {
      inputs: { codeTypeCommon: '3', codeTypePayment: 1, ...inputs },
      providers: [
        { provide: OrderCodeService, useValue: { getCodeHtml } },
        { provide: ApiService, useValue: { loadAcquiringCard: async () => ({ data: cards }) } },
        { provide: ModalCtrlService, useValue: { openModal } },
        { provide: CartStateService, useValue: { acquiringCardId: 'Z' } },
      ],
    });
    const element = nativeElement as HTMLElement;
    return {
      element,
      codes: () => [...element.querySelectorAll('.code-modal__code')].map((code) => code.textContent.trim()),
      cardButton: () => element.querySelector<HTMLElement>('#order-code-card')!,
    };
  }

  beforeEach(() => {
    vi.resetAllMocks();
    cards = [card('A', false), card('X'), card('Z')];
  });

  it('shows the characters of a text code, whatever they look like', async () => {
    getCodeHtml.mockResolvedValue([number('482916'), { kind: 'text', content: '<img src=x>' }]);
    const page = open({});
    await vi.waitFor(() => expect(page.codes()).toEqual(['482916', '<img src=x>']));
    expect(getCodeHtml).toHaveBeenCalledExactlyOnceWith(3, undefined);
  });

  it('shows the code of the card that was chosen last, even if another comes later', async () => {
    const replies: Record<string, (codes: DrawnCode[]) => void> = {};
    getCodeHtml.mockImplementation((_, id) => new Promise((reply) => (replies[id!] = reply)));
    openModal.mockResolvedValue(true);
    const page = open({ cardPaymentSelected: true, cardPaymentEnabled: true });
    expect(page.cardButton()).toHaveProperty('disabled', true); // a card chosen now would be overruled by the first
    await vi.waitFor(() => expect(page.cardButton().textContent).toContain('МИР X'));
    expect(getCodeHtml).toHaveBeenCalledWith(1, 'X');
    expect(openModal).not.toHaveBeenCalled();

    page.cardButton().click();
    await vi.waitFor(() => expect(page.cardButton().textContent).toContain('МИР Z'));
    replies['Z']([number('222')]);
    await vi.waitFor(() => expect(page.codes()).toEqual(['222']));
    replies['X']([number('111')]);
    await new Promise((resolve) => setTimeout(resolve));
    expect(page.codes()).toEqual(['222']);
  });

  it('asks once for a card when none can pay, and shows no code without one', async () => {
    cards = [card('A', false)];
    const page = open({ cardPaymentSelected: true, cardPaymentEnabled: true });
    await vi.waitFor(() => expect(openModal).toHaveBeenCalledOnce());
    expect(openModal.mock.lastCall![0]).toBe('AcquiringCardListModal');
    await vi.waitFor(() => expect(page.cardButton().textContent).toContain('Не выбрана'));
    expect(getCodeHtml).not.toHaveBeenCalled();
  });
});
