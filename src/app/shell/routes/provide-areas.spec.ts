import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideAreas } from './provide-areas';

@Component({ template: '' })
class Page {}

it('an unknown address opens the main page at the start, and later leaves the guest where they are', async () => {
  const pages = ['main', 'shop/cart'].map((path) => ({ path, component: Page }));
  TestBed.configureTestingModule({ providers: [provideAreas([{ pages }])] });
  await RouterTestingHarness.create();
  const router = TestBed.inject(Router);
  const visited = [];
  for (const address of ['/old-page', '/shop/cart', '/promo?utm_source=x', '/', '/shop/cart', '/?a=1']) {
    await router.navigateByUrl(address);
    visited.push(router.url);
  }
  expect(visited).toEqual(['/main', '/shop/cart', '/shop/cart', '/main', '/shop/cart', '/main?a=1']);
});
