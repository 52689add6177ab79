import { AlertService } from '../../core/alerts';
import { ModalCtrlService } from '../../core/modals';
import { ApiService } from '../../core/server';
import { renderPage } from '../../../testing';
import { CrossModal } from './cross-modal';
import { UrlInternalModal } from './url-internal-modal';

const modals = { provide: ModalCtrlService, useValue: {} };

it.each([
  ['https://a.ru/menu', 'https://a.ru/menu', false],
  ['javascript:hacked()', 'about:blank', false],
  ['https://a.ru/MENU.PDF?v=2', undefined, true],
  ['', undefined, false],
])('the address "%s" is framed as %s, as a document: %s', (url, framed, isDocument) => {
  const page: HTMLElement = renderPage(UrlInternalModal, {
    inputs: { url },
    providers: [modals],
  }).nativeElement;
  expect(page.querySelector('iframe')?.getAttribute('src')).toBe(framed);
  expect(!!page.querySelector('app-pdf-view')).toBe(isDocument);
});

it('a failure to get the address of the cross page is told, and leaves the sheet without a frame', async () => {
  const error = vi.fn();
  const failure = { error_description: 'Нет' };
  const fixture = renderPage(CrossModal, {
    providers: [
      modals,
      { provide: ApiService, useValue: { getCrossUrl: () => Promise.reject(failure) } },
      { provide: AlertService, useValue: { error } },
    ],
  });
  await fixture.whenStable();
  expect(error).toHaveBeenCalledWith(failure);
  expect(fixture.nativeElement.querySelector('iframe')).toBeNull();
});
