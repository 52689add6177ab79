import { renderPage } from '../../../testing';
import { settle } from '../../../testing/start-order-engine';
import { MapsApiService } from '../../ui/map';
import { AddressLineComponent } from './address-line-component';

it('keeps the suggestions of the latest text when those of an older one come late', async () => {
  const answers: Record<string, () => void> = {};
  const suggest = (text: string) =>
    new Promise((resolve) => (answers[text] = () => resolve([{ value: `${text}…` }])));
  const providers = [{ provide: MapsApiService, useValue: { load: () => Promise.resolve({ suggest }) } }];
  const line = renderPage(AddressLineComponent, { inputs: { address: '' }, providers })
    .nativeElement as HTMLElement;
  for (const value of ['Пу', 'Пушк']) {
    Object.assign(line.querySelector('input')!, { value }).dispatchEvent(new Event('input'));
  }
  await settle();
  answers['Пушк']();
  answers['Пу']();
  await settle();
  expect([...line.querySelectorAll('button')].map(({ textContent }) => textContent)).toEqual(['Пушк…']);
});
