import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { ButtonsToggleComponent, type ToggleOption } from '../../ui/buttons-toggle';
import { SearchBoxComponent } from '../../ui/search-box';

/** Sale points show on a map, or as a list. */
export type SalePointsView = 'map' | 'info';

/** The search field above the sale points, and the choice between their map and their list. */
@Component({
  selector: 'app-sale-point-search',
  imports: [ButtonsToggleComponent, SearchBoxComponent],
  template: `
    <label appSearchBox [style.visibility]="canSearch() ? null : 'hidden'">
      <input
        #field
        type="search"
        enterkeyhint="search"
        [placeholder]="placeholder()"
        [attr.aria-label]="'Поиск: ' + placeholder()"
        [value]="search()"
        (input)="search.set(field.value)"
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
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SalePointSearchComponent {
  readonly placeholder = input.required<string>();
  readonly canSearch = input(true);
  readonly search = model.required<string>();
  readonly view = model.required<SalePointsView>();

  protected readonly buttonToggleOptions: ToggleOption<SalePointsView>[] = [
    { value: 'map', icon: 'app-icon-placeholder', name: 'На карте' },
    { value: 'info', icon: 'app-icon-list', name: 'Списком' },
  ];
}
