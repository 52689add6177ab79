import {
  ChangeDetectionStrategy,
  Component,
  input,
  output,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { NgSelectComponent } from '@ng-select/ng-select';
import type { IikoPlace } from '../../core/server';
import { isFound, typedPlace } from '../../core/search';

/** One of the cities or streets that the restaurant's till knows, found by typing. The list may hold thousands. */
@Component({
  selector: 'app-place-select',
  imports: [NgSelectComponent],
  template: `
    <ng-select
      bindLabel="name"
      dropdownPosition="bottom"
      notFoundText="Ничего не найдено"
      loadingText="Загрузка"
      [ariaLabel]="placeholder()"
      [ariaLabelDropdown]="placeholder()"
      [placeholder]="placeholder()"
      [fixedPlaceholder]="false"
      [items]="places()"
      [loading]="loading()"
      [searchFn]="search()"
      [clearable]="false"
      [virtualScroll]="true"
      (open)="opened.emit()"
      (change)="choose($event)"
    />
  `,
  styleUrl: './place-select-component.css',
  encapsulation: ViewEncapsulation.None, // what is inside belongs to the select control
  host: { class: 'entry' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PlaceSelectComponent {
  readonly places = input.required<IikoPlace[]>();
  readonly placeholder = input.required<string>();
  readonly loading = input(false);
  readonly search = input((term: string, { name }: IikoPlace) => isFound(name, typedPlace(term)));
  readonly opened = output();
  readonly chosen = output<IikoPlace>();

  private readonly select = viewChild.required(NgSelectComponent);

  open(): void {
    this.select().open();
  }

  /** The native `change` of the select's text field bubbles up to the same handler, and is no choice. */
  protected choose(place: IikoPlace | Event): void {
    if (!(place instanceof Event)) this.chosen.emit(place);
  }
}
