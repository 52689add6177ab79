import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { settle } from './start-order-engine';

/** Draws a sheet over a started order engine, and finds its controls by what the guest reads on them. */
export async function drawSheet(component: Type<unknown>, inputs: object) {
  const fixture = TestBed.createComponent(component);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  fixture.autoDetectChanges();
  await settle();
  const element = fixture.nativeElement as HTMLElement;
  const nameOf = (node: Element) =>
    (node.getAttribute('aria-label') ?? node.textContent).replace(/\s+/g, ' ').trim();
  const controls = () => [...element.querySelectorAll<HTMLButtonElement>('button, label')];
  const control = (name: string) => {
    const found = controls().find((candidate) => nameOf(candidate).includes(name));
    if (!found) throw new Error(`No "${name}" among: ${controls().map(nameOf).join(' | ')}`);
    return found;
  };
  return {
    element,
    control,
    /** The names of the controls that contain this text, from top to bottom. */
    names: (part: string) =>
      controls()
        .map(nameOf)
        .filter((name) => name.includes(part)),
    close: () => fixture.destroy(),
    tap: async (name: string) => {
      control(name).click();
      await settle();
    },
  };
}
