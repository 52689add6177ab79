import { TestBed } from '@angular/core/testing';
import { BRANDS, DEMO_BRAND } from '../../../deployment/brands';
import { GlobalWindow } from '../platform/global-window';
import { OrgService } from './org-service';

describe('OrgService', () => {
  const page = { ORGANIZATION_ID: '' };
  const brandsOf = (id: string) => {
    page.ORGANIZATION_ID = id;
    const org = TestBed.inject(OrgService);
    const names = Object.getOwnPropertyNames(OrgService.prototype) as (keyof OrgService)[];
    return names.filter((name) => org[name] === true);
  };

  beforeEach(() =>
    TestBed.configureTestingModule({ providers: [{ provide: GlobalWindow, useValue: page }] }),
  );

  it('knows each brand by its own predicate only, as the page names it at that moment', () => {
    const joined: Record<string, string[]> = {
      oddrinSecond: ['isOddrin'],
      quillet: ['isQuilletOrQuilletFerrow', 'isQuillet'],
      quilletFerrow: ['isQuilletOrQuilletFerrow', 'isQuilletFerrow'],
    };
    for (const [brand, id] of Object.entries(BRANDS))
      expect(brandsOf(id)).toEqual(joined[brand] ?? ['is' + brand[0].toUpperCase() + brand.slice(1)]);
  });

  it.each([DEMO_BRAND, BRANDS.tavrin.toUpperCase(), ''])('takes "%s" for no brand', (id) => {
    expect(brandsOf(id)).toEqual([]);
    expect(TestBed.inject(OrgService).isOrg(id)).toBe(true);
  });
});
