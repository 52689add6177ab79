import { Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ModalController, provideKit } from '../kit';
import { MODAL_TABLE, ModalCtrlService } from './modal-ctrl-service';

@Component({ template: `<p>{{ title() }}</p>` })
class Sheet {
  readonly title = input('');
}

describe('ModalCtrlService', () => {
  let modals: ModalCtrlService;
  const open = () => [...document.querySelectorAll('ion-modal')];
  const shown = (count: number) =>
    vi.waitUntil(() => open().filter((modal) => modal.querySelector('p')).length === count);

  beforeEach(async () => {
    const table = {
      Login: async () => Sheet,
      Point: async () => Sheet,
      Broken: async () => Promise.reject(new Error('no connection')),
    };
    TestBed.configureTestingModule({
      providers: [provideKit(), { provide: MODAL_TABLE, useValue: table }],
    });
    modals = TestBed.inject(ModalCtrlService);
    await TestBed.inject(ModalController).load();
  });
  afterEach(() => modals.removeAllModals());

  it('opens one sheet of a name and answers with what it was closed with', async () => {
    const first = modals.openModal('Login', {}, { title: 'Вход' });
    expect(await modals.openModal('Login')).toEqual({});
    await shown(1);
    expect(open()[0].textContent).toBe('Вход');

    await modals.closeModal(5);
    expect(await first).toBe(5);
    expect(modals.getIsOpenStatus()).toBe(false);

    const again = modals.openModal('Login', { canDismiss: undefined });
    await shown(1);
    await modals.closeModal();
    expect(await again).toBeUndefined();
  });

  it('frees the name of the sheet that closed, in whatever order they close', async () => {
    const login = modals.openModal('Login');
    await shown(1);
    void modals.openModal('Point');
    await shown(2);

    await open()[0].dismiss();
    await login;
    expect(modals.getOpenModals()).toEqual(['Point']);
  });

  it('refuses a screen that is not there, and frees the name of one that could not be fetched', async () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => undefined);
    expect(await modals.openModal('toString')).toEqual({});
    expect(warn).toHaveBeenCalledOnce();
    await expect(modals.openModal('Broken')).rejects.toThrow('no connection');
    expect(modals.getOpenModals()).toEqual([]);
  });

  it('removes all sheets, also those that may not be closed', async () => {
    const login = modals.openModal('Login', { canDismiss: false });
    await shown(1);
    void modals.openModal('Point', { canDismiss: async () => false });
    await shown(2);

    await modals.closeModal();
    expect(open()).toHaveLength(2);

    await modals.removeAllModals();
    expect(open()).toEqual([]);
    expect(await login).toBeUndefined();
    expect(modals.getIsOpenStatus()).toBe(false);
  });

  it('lets a swipe close the sheet only while its content is at the top', async () => {
    void modals.openModal('Login');
    await shown(1);
    const content = document.createElement('div');
    const scrollTo = async (scrollTop: number) => {
      Object.defineProperty(content, 'scrollTop', { value: scrollTop, configurable: true });
      await modals.setScrollCanDismiss({ target: content } as unknown as Event);
    };

    await scrollTo(40);
    expect(await open()[0].dismiss(undefined, 'gesture')).toBe(false);
    await scrollTo(0);
    expect(await open()[0].dismiss(undefined, 'gesture')).toBe(true);
  });
});
