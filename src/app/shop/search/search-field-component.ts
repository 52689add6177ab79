import { ChangeDetectionStrategy, Component, type ElementRef, inject, input, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { debounce, Subject, timer } from 'rxjs';
import { SearchBoxComponent } from '../../ui/search-box';
import { ShopPageService } from '../catalogue/shop-page-service';

const TYPING_PAUSE_MS = 500;

/** The search of a catalogue page. It hands the page its text at each pause in the typing, and when the guest leaves it. */
@Component({
  selector: 'app-search-field',
  imports: [SearchBoxComponent],
  template: `
    <label appSearchBox>
      <input
        #field
        type="search"
        enterkeyhint="search"
        autocomplete="off"
        [placeholder]="placeholder()"
        [attr.aria-label]="placeholder()"
        (input)="typed$.next(field)"
        (focus)="page.isSearchFocus.set(true)"
        (blur)="onBlur(field)"
      />
    </label>
  `,
  host: { '(document:click)': 'leaveOnTapBeside($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchFieldComponent {
  readonly placeholder = input.required<string>();

  protected readonly page = inject(ShopPageService);
  private readonly element = viewChild.required<ElementRef<HTMLInputElement>>('field');
  protected readonly typed$ = new Subject<HTMLInputElement>();

  constructor() {
    this.typed$
      .pipe(
        debounce(({ value }) => timer(value ? TYPING_PAUSE_MS : 0)),
        takeUntilDestroyed(),
      )
      .subscribe((field) => this.commit(field));
  }

  /** The tap that takes the focus away still counts as one that closes the keyboard. */
  protected onBlur(field: HTMLInputElement): void {
    this.commit(field);
    setTimeout(() => this.page.isSearchFocus.set(field.matches(':focus')));
  }

  /** An iPhone leaves the focus in the field when a button is tapped. */
  protected leaveOnTapBeside({ target }: Event): void {
    const field = this.element().nativeElement;
    if (!field.parentElement?.contains(target as Node)) field.blur();
  }

  private commit(field: HTMLInputElement): void {
    this.page.search.set(field.value.trim());
  }
}
