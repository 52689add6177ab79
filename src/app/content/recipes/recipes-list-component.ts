import { ChangeDetectionStrategy, Component } from '@angular/core';
import { VarTextPipe } from '../../core/texts';
import { EmptyNoteComponent } from '../../ui/empty-note';
import { PageComponent } from '../../ui/page';
import { injectPageData } from '../../shell/page-data';
import type { RecipesListTarget } from './recipes-list-resolver';

/** The buyer's recipes, each a card that the server has drawn. */
@Component({
  selector: 'app-recipes-list',
  imports: [EmptyNoteComponent, PageComponent, VarTextPipe],
  template: `
    <app-page [title]="'recipeListPage.title' | var_text">
      <!-- nothing else here takes the focus, and without it the keyboard could not scroll -->
      <div id="recipe-page" tabindex="0">
        @for (recipe of data.list(); track $index) {
          <div id="recipe-page-item" class="recipe-container">
            @if (recipe.card_image) {
              <img
                class="recipe-img"
                loading="lazy"
                [alt]="'Рецепт ' + ($index + 1)"
                [src]="recipe.card_image"
              />
            }
          </div>
        } @empty {
          <app-empty-note icon="app-icon-dinner">Рецептов пока нет</app-empty-note>
        }
      </div>
    </app-page>
  `,
  styles: `
    .recipe-img {
      max-height: min(100vw, 500px);
      margin: 0 auto var(--s4);
      border-radius: var(--r3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RecipesListComponent {
  protected readonly data = injectPageData<RecipesListTarget>();
}
