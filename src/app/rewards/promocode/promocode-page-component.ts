/*
 * Takes a promo code, sends it to the server and, once it is accepted, leads the buyer to the main
 * page. One flag locks the form, disables the button and turns away repeated submits while a code
 * is on its way. It is released after a failure but not after success.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  type ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { AlertService } from '../../core/alerts';
import { NavService } from '../../core/navigation';
import { ApiService } from '../../core/server';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { typedCode } from '../../core/validation';
import { LockedDirective } from '../../ui/field';
import { PageComponent } from '../../ui/page';

/** The page has slid in by then. */
const FOCUS_AFTER_MS = 300;

/**
 * Each input stores the code as typedCode returns it and leaves the field alone, so the stored
 * code may differ from the text in view.
 */
@Component({
  selector: 'app-promocode-page',
  imports: [LockedDirective, PageComponent, VarTextPipe],
  template: `
    @let title = 'promocodePage.title' | var_text;
    <app-page [title]="title" messages>
      <form [appLocked]="disabled()" (submit)="$event.preventDefault(); applyPromocode()">
        <label class="field">
          <i class="app-icon-promokod second" aria-hidden="true"></i>
          <input
            #field
            type="text"
            autocomplete="off"
            spellcheck="false"
            enterkeyhint="send"
            [attr.aria-label]="title"
            [placeholder]="'promocodePage.input.placeholder' | var_text"
            (input)="promocode.set(typedCode(field.value))"
          />
        </label>
        <button type="submit" class="button main" [disabled]="disabled() || !promocode()">
          {{ 'global.applyLabel' | var_text }}
        </button>
      </form>
    </app-page>
  `,
  styles: `
    form {
      display: grid;
      gap: var(--s3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PromocodePageComponent {
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly nav = inject(NavService);
  private readonly texts = inject(VariablesStateService);
  private readonly inputElement = viewChild<ElementRef<HTMLInputElement>>('field');

  /**
   * A template sees only members of its class, so the imported function is handed to it here.
   */
  protected readonly typedCode = typedCode;
  protected readonly promocode = signal('');
  protected readonly disabled = signal(false);

  constructor() {
    // The scroll is held back so that focusing does not move the page; a field that is not
    // rendered yet is skipped.
    const focus = () => this.inputElement()?.nativeElement.focus({ preventScroll: true });
    const timer = setTimeout(focus, FOCUS_AFTER_MS);
    // A page left within the 300 ms must not run the focus afterwards.
    this.destroyRef.onDestroy(() => clearTimeout(timer));
  }

  protected async applyPromocode(): Promise<void> {
    // Also catches a second submit that comes before the button is redrawn as disabled.
    if (this.disabled()) return;
    this.disabled.set(true);
    try {
      await this.api.activatePromocode(this.getPromocode());
      await this.alerts.alert('', this.texts.getVariable('promocodePage.successMessage'));
      // The buyer may have left while the message was open, and must not be pulled away from
      // another page.
      if (!this.destroyRef.destroyed) void this.nav.main();
    } catch (failure) {
      await this.alerts.error(failure);
      // Unlocked after the error has been shown; the typed code is kept, so it can be corrected.
      this.disabled.set(false);
    }
  }

  /** The server knows its codes of nine digits with their dashes. */
  private getPromocode(): string {
    // 123456789 is sent as 123-456-789; a text without nine digits in a row goes out unchanged.
    return this.promocode().replace(/(\d{3})(\d{3})(\d{3})/, '$1-$2-$3');
  }
}
