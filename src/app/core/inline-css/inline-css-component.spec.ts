import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { InlineCssComponent } from './inline-css-component';

@Component({ selector: 'app-card', template: 'Карта', changeDetection: ChangeDetectionStrategy.OnPush })
class Card extends InlineCssComponent {
  readonly css = input<string>();
  inlineCss(): string | undefined {
    return this.css();
  }
}

it('styles its own instance only, in one style element that follows the CSS', () => {
  const draw = (css?: string) => {
    const fixture = TestBed.createComponent(Card);
    fixture.componentRef.setInput('css', css);
    fixture.detectChanges();
    const host: HTMLElement = fixture.nativeElement;
    const rule = () => [...host.querySelectorAll('style')].map((style) => style.textContent);
    return { fixture, host, rule, own: fixture.componentInstance.className };
  };
  const red = draw('<style>.element b, .element { color: red }</style>');
  const plain = draw([] as unknown as string);

  expect(red.rule()).toEqual([`.${red.own} b, .${red.own} { color: red }`]);
  expect(red.host.classList).toContain(red.own);
  expect(plain.host.classList).not.toContain(red.own);
  expect(plain.rule()).toEqual([]);

  red.fixture.componentRef.setInput('css', '.element { color: blue }</style><img src=x onerror=alert(1)>');
  red.fixture.detectChanges();
  expect(red.rule()).toEqual([`.${red.own} { color: blue }<img src=x onerror=alert(1)>`]);
  expect(red.host.querySelector('img')).toBeNull();
});
