import {
  ChangeDetectionStrategy,
  Component,
  effect,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { NavService } from '../../core/navigation';
import { ErrorPageComponent } from '../error-page';

/** A PDF document, fitted to the width of its place. */
@Component({
  selector: 'app-pdf-view',
  imports: [ErrorPageComponent],
  template: `
    <div #pages></div>
    @switch (state()) {
      @case ('loading') {
        <div class="bone" aria-busy="true"></div>
      }
      @case ('failed') {
        <div class="failed">
          <app-error-page (repeatEvent)="attempts.set(attempts() + 1)" />
          <button type="button" class="button text full" (click)="nav.externalUrl(address())">
            Открыть отдельно
          </button>
        </div>
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .bone {
      aspect-ratio: 0.7;
    }
    .failed {
      padding: 0 var(--gutter);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PdfViewComponent {
  readonly address = input.required<string>();

  protected readonly nav = inject(NavService);
  protected readonly state = signal<'loading' | 'shown' | 'failed'>('loading');
  protected readonly attempts = signal(0);
  private readonly pages = viewChild.required<ElementRef<HTMLElement>>('pages');

  constructor() {
    effect((onCleanup) => {
      this.attempts();
      const stopping = new AbortController();
      onCleanup(() => stopping.abort());
      void this.show(this.address(), stopping.signal);
    });
  }

  private async show(address: string, signal: AbortSignal): Promise<void> {
    this.state.set('loading');
    try {
      const { drawPdf } = await import('./draw-pdf');
      const { nativeElement } = this.pages();
      nativeElement.replaceChildren();
      for await (const page of drawPdf(address, nativeElement, signal)) {
        if (signal.aborted) return;
        nativeElement.append(page);
        this.state.set('shown'); // the guest reads while the others are drawn
      }
    } catch (error) {
      if (signal.aborted) return;
      console.warn(error);
      this.state.set('failed');
    }
  }
}
