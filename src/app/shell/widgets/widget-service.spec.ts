import { TestBed } from '@angular/core/testing';
import { GlobalWindow } from '../../core/platform';
import { holdClock } from '../../../testing';
import { ecomPageObject, type WidgetRuntime } from './ecom-page-object';
import { WidgetService } from './widget-service';

it('embeds one widget a second once the runtime is there, without those whose place has gone', async () => {
  const clock = holdClock('2026-03-09T18:05:00');
  const page = ecomPageObject(TestBed.inject(GlobalWindow));
  const service = TestBed.inject(WidgetService);
  const place = (id: string) => {
    const element = Object.assign(document.createElement('div'), { id });
    document.body.append(element);
    return element;
  };
  const places = ['first', 'second', 'third'].map(place);
  for (const { id } of places) service.callEmbed.next([`widget-${id}`, id]);
  places[1].remove();
  places.push(place('second'));
  service.callEmbed.next(['another-widget', 'second']);

  const embedded: string[] = [];
  page.widget = { embed: (hash) => embedded.push(hash) } as Partial<WidgetRuntime> as WidgetRuntime;
  await clock.pass(990);
  expect(embedded).toEqual(['widget-first']);
  await clock.pass(100);
  expect(embedded).toEqual(['widget-first', 'widget-third']);
  await clock.pass(1000);
  expect(embedded).toEqual(['widget-first', 'widget-third', 'another-widget']);
  places.forEach((element) => element.remove());
  delete page.widget;
});
