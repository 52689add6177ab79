import { inject, Injectable, signal } from '@angular/core';
import { ApiService, type ListReply, type Recipe } from '../../core/server';
import { PageResolverTarget } from '../../shell/routes';
import { AlertingResolver } from '../../shell/page-data';

export class RecipesListTarget extends PageResolverTarget {
  readonly list = signal<Recipe[]>([]);
}

@Injectable({ providedIn: 'root' })
export class RecipesListResolver extends AlertingResolver<RecipesListTarget, ListReply<Recipe>> {
  private readonly api = inject(ApiService);
  protected override readonly waitsForAlert = true;

  protected createTarget(): RecipesListTarget {
    return new RecipesListTarget();
  }

  protected request() {
    return this.api.recipesList();
  }

  protected onFill(target: RecipesListTarget, { list }: ListReply<Recipe>): void {
    target.list.set(list);
  }
}
