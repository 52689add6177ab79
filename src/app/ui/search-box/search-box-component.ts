import { ChangeDetectionStrategy, Component, ElementRef, inject, ViewEncapsulation } from '@angular/core';

/** The frame of every search: around an `input` with a placeholder it has the glass, and a cross that empties the field. */
@Component({
  selector: 'label[appSearchBox]',
  template: `
    <i class="app-icon-search" style="--size: 20px" aria-hidden="true"></i>
    <ng-content />
    <button type="button" class="icon-button" aria-label="Очистить" (click)="clear($event)">
      <i class="app-icon-close" style="--size: 20px" aria-hidden="true"></i>
    </button>
  `,
  styleUrl: './search-box-component.css',
  encapsulation: ViewEncapsulation.None, // the field comes from outside
  host: { class: 'search', '(keydown.enter)': 'leave()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchBoxComponent {
  private readonly label = inject<ElementRef<HTMLLabelElement>>(ElementRef).nativeElement;

  /** The list is there already: a phone's keyboard only hides it. */
  protected leave(): void {
    this.label.control?.blur();
  }

  protected clear(tap: Event): void {
    tap.preventDefault(); // the label would bring the keyboard back
    const field = this.label.control as HTMLInputElement;
    field.value = '';
    field.dispatchEvent(new Event('input'));
    this.leave();
  }
}
