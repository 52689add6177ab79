import { ChangeDetectionStrategy, Component, inject, input, model } from '@angular/core';
import { KeyboardService } from '../../core/keyboard';
import { ButtonsToggleComponent, type ToggleOption } from '../../ui/buttons-toggle';

/** Sale points show on a map, or as a list. */
export type SalePointsView = 'map' | 'info';

/** The search field above the sale points, and the choice between their map and their list. */
@Component({
  selector: 'app-sale-point-search',
  imports: [ButtonsToggleComponent],
  template: `
    <label class="search" [style.visibility]="canSearch() ? null : 'hidden'">
      <i class="app-icon-search" style="--size: 20px" aria-hidden="true"></i>
      <input
        #field
        type="search"
        enterkeyhint="search"
        [placeholder]="placeholder()"
        [attr.aria-label]="'Поиск: ' + placeholder()"
        [value]="search()"
        (input)="search.set(field.value)"
        (keydown.enter)="keyboard.hide()"
      />
    </label>
    <app-buttons-toggle
      [options]="buttonToggleOptions"
      [value]="view()"
      (change)="view.set($event ?? view())"
    />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--s3);
      padding: 0 var(--gutter) var(--s2);
    }
    .search {
      flex: 1;
      min-width: 0;
      margin: 0;
    }
    .search:focus-within {
      box-shadow: inset 0 0 0 2px var(--accent-text);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SalePointSearchComponent {
  readonly placeholder = input.required<string>();
  readonly canSearch = input(true);
  readonly search = model.required<string>();
  readonly view = model.required<SalePointsView>();

  protected readonly keyboard = inject(KeyboardService);
  protected readonly buttonToggleOptions: ToggleOption<SalePointsView>[] = [
    { value: 'map', icon: 'app-icon-placeholder', name: 'На карте' },
    { value: 'info', icon: 'app-icon-list', name: 'Списком' },
  ];
}
