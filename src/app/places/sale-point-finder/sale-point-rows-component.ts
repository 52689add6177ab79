import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChild,
  ElementRef,
  inject,
  input,
  linkedSignal,
  TemplateRef,
  untracked,
  viewChild,
} from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { skip } from 'rxjs';
import type { SalePoint } from '../../core/server';
import { SalePointUtilsService } from '../sale-points';

const FIRST_ROWS = 10;
/** As many as a slow phone draws within a frame. */
const MORE_ROWS = 3;

/**
 * The sale points that a search finds, nearest first, each drawn by the `ng-template` between the tags. A chain has
 * hundreds: rows are added as the end of the list comes near.
 */
@Component({
  selector: 'app-sale-point-rows',
  imports: [NgTemplateOutlet],
  template: `
    @for (point of shown(); track point.id) {
      <ng-container *ngTemplateOutlet="row(); context: { $implicit: point }" />
    } @empty {
      <p class="second" role="status">
        {{ search() ? 'Ничего не найдено' : 'Здесь пока нет заведений' }}
      </p>
    }
    @if (shown().length < found().length) {
      <div #end class="end"></div>
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
    }
    p {
      padding: var(--s8) 0;
      text-align: center;
    }
    .end {
      position: absolute;
      inset: auto 0 0;
      height: min(100%, 100vh);
      pointer-events: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SalePointRowsComponent {
  readonly points = input.required<SalePoint[]>();
  readonly search = input.required<string>();

  private readonly utils = inject(SalePointUtilsService);
  private readonly end = viewChild<ElementRef<HTMLElement>>('end');
  protected readonly row = contentChild.required(TemplateRef);

  /** Nearest first, as they come up. A row that moves later would take the tap that is meant for another. */
  private readonly sorted = computed(() =>
    this.utils.reorderByDistance(untracked(this.utils.position), this.points()),
  );
  protected readonly found = computed(() =>
    this.utils.filterList(this.utils.withDistances(this.sorted()), this.search()),
  );
  /** At first even the rows of the screen come in steps. */
  private readonly count = linkedSignal<number, number>({
    source: computed(() => this.found().length),
    computation: (_hits, before) => (before ? FIRST_ROWS : MORE_ROWS),
  });
  protected readonly shown = computed(() => this.found().slice(0, this.count()));

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    toObservable(this.search)
      .pipe(skip(1))
      .subscribe(() => void host.closest('ion-content')?.scrollToTop()); // the nearest hits stand there
    afterRenderEffect((onCleanup) => {
      const [end, count] = [this.end(), this.count()];
      if (!end) return;
      const observer = new IntersectionObserver((changes) => {
        if (changes.some(({ isIntersecting }) => isIntersecting)) this.count.set(count + MORE_ROWS);
      });
      observer.observe(end.nativeElement);
      onCleanup(() => observer.disconnect());
    });
  }
}
