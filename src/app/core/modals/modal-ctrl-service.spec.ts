import { Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ModalController, provideKit } from '../kit';
import { AlertService } from '../alerts';
import { AREAS, ORDER_IS_BACK } from '../areas';
import { ModalCtrlService } from './modal-ctrl-service';
import { REFUSED, REMOVED } from './sheets';

@Component({ template: `<p>{{ isFromOrder() }}</p>` })
class Sheet {
  readonly isFromOrder = input(false);
}

describe('ModalCtrlService', () => {
  let modals: ModalCtrlService;
  let orderIsBack: Promise<void>;
  let failures: number;
  let answered: Promise<void>;
  const confirm = vi.fn(async () => false);
  const open = () => [...document.querySelectorAll('ion-modal')];
  const shown = (count: number) =>
    vi.waitUntil(() => open().filter((modal) => modal.querySelector('p')).length === count);

  beforeEach(async () => {
    orderIsBack = answered = Promise.resolve();
    confirm.mockClear();
    const table = {
      LoginPage: async () => Sheet,
      CitiesListPage: async () => Sheet,
      CrossModal: async () => (failures-- > 0 ? Promise.reject(new Error('no connection')) : Sheet),
    };
    TestBed.configureTestingModule({
      providers: [
        provideKit(),
        { provide: AREAS, useValue: [{ sheets: table }] },
        { provide: ORDER_IS_BACK, useValue: () => orderIsBack },
        { provide: AlertService, useValue: { confirm, answered: () => answered } },
      ],
    });
    modals = TestBed.inject(ModalCtrlService);
    await TestBed.inject(ModalController).load();
  });
  afterEach(() => modals.removeAllModals());

  it('opens one sheet of a name and answers with what it was closed with', async () => {
    const first = modals.openModal('LoginPage', {}, { isFromOrder: true });
    expect(await modals.openModal('LoginPage')).toEqual({});
    await shown(1);
    expect(open()[0].textContent).toBe('true');

    await modals.closeModal(5);
    expect(await first).toBe(5);
    expect(modals.getIsOpenStatus()).toBe(false);

    const again = modals.openModal('LoginPage', { canDismiss: undefined });
    await shown(1);
    await modals.closeModal();
    expect(await again).toBeUndefined();
  });

  it('frees the name of the sheet that closed, in whatever order they close', async () => {
    const login = modals.openModal('LoginPage');
    await shown(1);
    void modals.openModal('CitiesListPage');
    await shown(2);

    await open()[0].dismiss();
    await login;
    expect(modals.getOpenModals()).toEqual(['CitiesListPage']);
  });

  it('brings a sheet that lies under others to the top, once for two quick calls', async () => {
    const onTop = () => open().at(-1)?.querySelector('p');
    const first = modals.openModal('LoginPage');
    void modals.openModal('CitiesListPage');
    await shown(2);

    const again = [modals.openModal('LoginPage', {}, { isFromOrder: true }), modals.openModal('LoginPage')];
    expect(await first).toBeUndefined();
    expect(await again[1]).toBe(REFUSED);
    await vi.waitUntil(() => onTop()?.textContent === 'true');
    expect(modals.getOpenModals()).toEqual(['CitiesListPage', 'LoginPage']);
    expect(await modals.openModal('LoginPage')).toBe(REFUSED);

    await modals.closeModal(true);
    expect(await again[0]).toBe(true);
  });

  it('leaves a sheet under others that may not be closed', async () => {
    void modals.openModal('CitiesListPage', { canDismiss: false });
    await shown(1);
    void modals.openModal('LoginPage');
    await shown(2);
    expect(await modals.openModal('CitiesListPage')).toBe(REFUSED);
    expect(modals.getOpenModals()).toEqual(['CitiesListPage', 'LoginPage']);
  });

  it('offers a reload for a screen that does not come, and frees the name', async () => {
    failures = 1;
    await expect(modals.openModal('CrossModal')).rejects.toThrow('no connection');
    await vi.waitFor(() => expect(confirm).toHaveBeenCalledOnce());

    void modals.openModal('CrossModal');
    await vi.waitUntil(() => open()[0]?.querySelector('p'), 3000);
    expect(confirm).toHaveBeenCalledOnce();
  });

  it('shows a sheet only when the order is back', async () => {
    let restore = () => {};
    orderIsBack = new Promise((resolve) => (restore = resolve));
    void modals.openModal('CitiesListPage');
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect(open()).toEqual([]);
    restore();
    await shown(1);
  });

  it('opens none over an alert that waits for its answer, and lets a removal end the wait', async () => {
    let answer = () => {};
    answered = new Promise((resolve) => (answer = resolve));
    const removed = modals.openModal('LoginPage');
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect(open()).toEqual([]);
    expect(await modals.openModal('LoginPage')).toBe(REFUSED);
    await modals.removeAllModals();
    void modals.openModal('CitiesListPage');
    answer();
    expect(await removed).toBe(REMOVED);
    await shown(1);
    expect(modals.getOpenModals()).toEqual(['CitiesListPage']);
  });

  it('opens nothing over the first question but what that shows itself', async () => {
    void modals.openFirst('CitiesListPage');
    await shown(1);
    void modals.openModal('LoginPage');
    void modals.openOverFirst('CrossModal');
    await shown(2);
    await modals.closeModal();
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect([modals.getTopName(), open().length]).toEqual(['CitiesListPage', 1]);
    await modals.closeModal();
    await vi.waitFor(() => expect(modals.getTopName()).toBe('LoginPage'));
  });

  it('asks the first question before a sheet that is on its way already, or waits for the same alert', async () => {
    let answer = () => {};
    answered = new Promise((resolve) => (answer = resolve));
    void modals.openModal('LoginPage');
    await new Promise((resolve) => setTimeout(resolve, 50));
    void modals.openFirst('CitiesListPage');
    answer();
    await shown(1);
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect([modals.getTopName(), open().length]).toEqual(['CitiesListPage', 1]);
    await modals.closeModal();
    await vi.waitFor(() => expect(modals.getTopName()).toBe('LoginPage'));
  });

  it('asks one first question after the other, and removes what waits for them', async () => {
    void modals.openFirst('CitiesListPage');
    const next = modals.openFirst('CrossModal');
    const waiting = modals.openModal('LoginPage');
    await shown(1);
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect([modals.getTopName(), open().length]).toEqual(['CitiesListPage', 1]);
    await modals.removeAllModals();
    expect(await Promise.all([next, waiting])).toEqual([REMOVED, REMOVED]);
    expect(open()).toEqual([]);
  });

  it('opens no sheet when all are removed in the moment in which the alert is answered', async () => {
    let answer = () => {};
    answered = new Promise((resolve) => (answer = resolve));
    const removed = modals.openModal('LoginPage');
    await new Promise((resolve) => setTimeout(resolve, 50));
    answer();
    await answered;
    await modals.removeAllModals();
    expect(await removed).toBe(REMOVED);
    expect(open()).toEqual([]);
  });

  it('lets a sheet close itself under another, once, and take no taps meanwhile', async () => {
    const login = modals.openModal('LoginPage');
    await shown(1);
    void modals.openModal('CitiesListPage');
    await shown(2);
    const text = open()[0].querySelector('p')!;

    const closing = [modals.closeSheetOf(text, true), modals.closeSheetOf(text, false)];
    expect(text.closest('[inert]')).not.toBeNull();
    await Promise.all(closing);
    expect(await login).toBe(true);
    await modals.closeSheetOf(text);
    expect(modals.getOpenModals()).toEqual(['CitiesListPage']);
  });

  it('lets a sheet leave together with the one above, which is gone first', async () => {
    const gone: string[] = [];
    const login = modals.openModal('LoginPage').then((answer) => gone.push(`login ${String(answer)}`));
    await shown(1);
    const text = open()[0].querySelector('p')!;
    const onLeaving = (answer: unknown) => void modals.closeSheetOf(text, answer);
    void modals.openModal('CitiesListPage', { onLeaving }).then(() => gone.push('city'));
    await shown(2);

    await modals.closeModal(5);
    expect(text.closest('[inert]')).not.toBeNull();
    await login;
    expect(gone).toEqual(['city', 'login 5']);
  });

  it('lets no wrong name, input or result compile', () => {
    void (async () => {
      // @ts-expect-error no sheet has this name
      await modals.openModal('LoginPgae');
      // @ts-expect-error nor this input
      await modals.openModal('LoginPage', {}, { isFromOdrer: true });
      // @ts-expect-error it needs an address
      await modals.openModal('UrlInternalModal');
      // @ts-expect-error it may be refused
      const isLogged: boolean | undefined = await modals.openModal('LoginPage');
      return isLogged;
    });
  });

  it('removes all sheets, also those that may not be closed', async () => {
    const login = modals.openModal('LoginPage', { canDismiss: false });
    await shown(1);
    void modals.openModal('CitiesListPage', { canDismiss: async () => false });
    await shown(2);

    await modals.closeModal();
    expect(open()).toHaveLength(2);

    await modals.removeAllModals();
    expect(open()).toEqual([]);
    expect(await login).toBe(REMOVED);
    expect(modals.getIsOpenStatus()).toBe(false);
  });

  it('opens nothing over a screen that keeps sheets away, also when the removal of one leads to the next', async () => {
    const next = modals.openModal('LoginPage').then(() => modals.openModal('CitiesListPage'));
    await shown(1);
    const allow = modals.keepAway();
    expect(await next).toBe(REFUSED);
    expect(open()).toEqual([]);

    allow();
    void modals.openModal('CitiesListPage');
    await shown(1);
  });
});
