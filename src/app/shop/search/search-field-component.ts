import {
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { debounce, Subject, timer } from 'rxjs';
import { ShopPageService } from '../catalogue/shop-page-service';

const TYPING_PAUSE_MS = 500;

/** The search of a catalogue page. It hands the page its text at each pause in the typing, and when the guest leaves it. */
@Component({
  selector: 'app-search-field',
  template: `
    <label class="search">
      <i class="app-icon-search" style="--size: 20px" aria-hidden="true"></i>
      <input
        #field
        type="search"
        enterkeyhint="search"
        autocomplete="off"
        [placeholder]="placeholder()"
        [attr.aria-label]="placeholder()"
        (input)="onInput(field)"
        (keydown.enter)="field.blur()"
        (focus)="page.isSearchFocus.set(true)"
        (blur)="onBlur(field)"
      />
      @if (hasText()) {
        <button type="button" class="icon-button" aria-label="Очистить" (click)="clear($event, field)">
          <i class="app-icon-close" style="--size: 20px" aria-hidden="true"></i>
        </button>
      }
    </label>
  `,
  styles: `
    input {
      height: 100%;
      appearance: none;
    }
    input::-webkit-search-cancel-button {
      display: none;
    }
    .search:has(input:focus-visible) {
      box-shadow: inset 0 0 0 2px var(--ink-2);
    }
    button {
      margin-right: calc(-1 * var(--s3));
    }
  `,
  host: { '(document:click)': 'leaveOnTapBeside($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchFieldComponent {
  readonly placeholder = input.required<string>();

  protected readonly page = inject(ShopPageService);
  protected readonly hasText = signal(false);
  private readonly element = viewChild.required<ElementRef<HTMLInputElement>>('field');
  private readonly typed$ = new Subject<HTMLInputElement>();

  constructor() {
    this.typed$
      .pipe(
        debounce(() => timer(TYPING_PAUSE_MS)),
        takeUntilDestroyed(),
      )
      .subscribe((field) => this.commit(field));
  }

  protected onInput(field: HTMLInputElement): void {
    this.hasText.set(!!field.value);
    this.typed$.next(field);
  }

  /** The tap that takes the focus away still counts as one that closes the keyboard. */
  protected onBlur(field: HTMLInputElement): void {
    this.commit(field);
    setTimeout(() => this.page.isSearchFocus.set(field.matches(':focus')));
  }

  protected clear(tap: Event, field: HTMLInputElement): void {
    tap.preventDefault(); // the label would bring the keyboard back
    field.value = '';
    field.blur();
    this.hasText.set(false);
    this.commit(field);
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
