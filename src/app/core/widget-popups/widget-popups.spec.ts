import { TestBed } from '@angular/core/testing';
import { WidgetPopups } from './widget-popups';

it('Escape closes the popup on top and nothing beneath it', () => {
  const popups = TestBed.inject(WidgetPopups);
  const closed: string[] = [];
  const onPage = () => closed.push('what lies beneath');
  document.addEventListener('keydown', onPage);
  const openPopup = (name: string) => {
    const popup = document.body.appendChild(document.createElement('div'));
    const tell = (event: string) => popup.dispatchEvent(new Event(event, { bubbles: true }));
    const dismiss = () => {
      tell('ecom-popup-closes');
      closed.push(name);
      popup.remove();
    };
    Object.assign(popup, { dismiss: async () => dismiss() });
    tell('ecom-popup-opens');
  };
  openPopup('first');
  openPopup('second');
  expect(popups.isOpen()).toBe(true);
  for (const key of ['Escape', 'Escape', 'Escape'])
    document.body.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  document.removeEventListener('keydown', onPage);
  expect(popups.isOpen()).toBe(false);
  expect(closed).toEqual(['second', 'first', 'what lies beneath']);
});
