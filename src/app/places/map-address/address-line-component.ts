import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  inject,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { Latest } from '../../core/start';
import { VarTextPipe } from '../../core/texts';
import { MapsApiService } from '../../ui/map';

/** A tap on a suggestion takes the focus from the field before it reaches the list. */
const HIDE_AFTER_MS = 500;

/** The address on one line, with what the maps service suggests for it. */
@Component({
  selector: 'app-address-line',
  imports: [VarTextPipe],
  template: `
    <label>
      <span class="small second">{{ 'modal.deliveryAddressMapAdd.addressLabel' | var_text }}</span>
      <input
        #field
        autocomplete="off"
        [value]="address()"
        (focus)="suggest()"
        (input)="changeAddress(field.value)"
      />
    </label>
    @if (showList() && addressesList().length) {
      <div #list class="suggestions" role="group" aria-label="Подсказки">
        @for (suggestion of addressesList(); track $index) {
          <button type="button" (click)="onAddressItemClick(suggestion)">{{ suggestion }}</button>
        }
      </div>
    }
  `,
  styles: `
    :host {
      position: relative;
    }
    .suggestions {
      position: absolute;
      z-index: 1;
      inset: calc(100% + var(--seam)) 0 auto;
      max-height: 132px;
      overflow: auto;
      overscroll-behavior: contain;
      border-radius: var(--r2);
      background: var(--raised);
      box-shadow: var(--shadow-2);
    }
    button {
      display: block;
      width: 100%;
      min-height: var(--s12);
      padding: var(--s1) var(--s5);
      outline-offset: -3px;
      text-align: start;
    }
  `,
  host: { class: 'entry', '(focusin)': 'keepList()', '(focusout)': 'hideListSoon()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressLineComponent {
  readonly address = model.required<string>();
  readonly picked = output<string>();

  private readonly mapsApi = inject(MapsApiService);
  private readonly latest = new Latest();
  private readonly list = viewChild<ElementRef<HTMLElement>>('list');
  private hideTimer?: ReturnType<typeof setTimeout>;

  protected readonly addressesList = signal<string[]>([]);
  protected readonly showList = signal(false);

  constructor() {
    // The keyboard may hide the suggestions: they are scrolled into sight.
    afterRenderEffect(() => {
      if (this.addressesList().length) this.list()?.nativeElement.scrollIntoView({ block: 'nearest' });
    });
  }

  protected changeAddress(text: string): void {
    this.address.set(text);
    void this.suggest();
  }

  protected async suggest(): Promise<void> {
    const [text, isLatest] = [this.address(), this.latest.begin()];
    this.showList.set(true);
    try {
      const suggestions = await (await this.mapsApi.load()).suggest(text);
      if (isLatest()) this.addressesList.set(suggestions.map(({ value }) => value ?? ''));
    } catch (error) {
      console.warn(error);
    }
  }

  protected onAddressItemClick(suggestion: string): void {
    this.showList.set(false);
    this.picked.emit(suggestion);
  }

  protected keepList(): void {
    clearTimeout(this.hideTimer);
  }

  protected hideListSoon(): void {
    this.hideTimer = setTimeout(() => this.showList.set(false), HIDE_AFTER_MS);
  }
}
