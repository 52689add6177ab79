import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { ResolverLoader } from '../../core/page-data';
import { BootstrapService } from '../start/bootstrap-service';
import { PageResolverBase } from './page-resolver-base';
import { PageResolverTarget } from './page-resolver-target';

class ArticleTarget extends PageResolverTarget {
  text = '';
}

@Injectable({ providedIn: 'root' })
class ArticleResolver extends PageResolverBase<ArticleTarget, string> {
  fetch = async (id: string) => `article ${id}`;

  constructor() {
    super();
  }

  protected override createTarget = () => new ArticleTarget();

  protected override async onLoad(loader: ResolverLoader<ArticleTarget, string>): Promise<void> {
    loader.resolve(await this.fetch(loader.params['id']));
  }

  protected override onFill(target: ArticleTarget, text: string): void {
    target.text = text;
  }
}

it('a page is filled once the app has started, loads again, and fails with a load that breaks off', async () => {
  let start!: () => void;
  const started = new Promise<void>((resolve) => (start = resolve));
  TestBed.configureTestingModule({
    providers: [{ provide: BootstrapService, useValue: { ready: () => started } }],
  });
  const resolver = TestBed.inject(ArticleResolver);
  const fetch = vi.spyOn(resolver, 'fetch');
  const page = resolver.load({ id: '5' });
  await new Promise((resolve) => setTimeout(resolve));
  expect(fetch).not.toHaveBeenCalled();

  start();
  const target = await page;
  expect(target.text).toBe('article 5');

  const texts: string[] = [];
  target.onLoad(({ text }) => texts.push(text));
  fetch.mockResolvedValueOnce('article 5, corrected');
  await target.reload();
  expect(texts).toEqual(['article 5', 'article 5, corrected']);

  fetch.mockRejectedValue(new Error('no connection'));
  await expect(resolver.load({ id: '6' })).rejects.toThrow('no connection');
});
