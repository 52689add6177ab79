import {
  type AfterViewInit,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
} from '@angular/core';
import { RefresherAnimations } from './refresher-animations';
import { attachTouchPan, type PanEvent } from './touch-pan';

type State = 'pulling' | 'reached' | 'refreshing' | 'aborting' | 'restoring';

export interface RefreshEvent {
  /** Call its `hideRefresher` when the reload has settled, whether it succeeded or not. */
  target: RefresherComponent;
}

/**
 * Reloads a page that is pulled down. It stands as the first child of the element whose content it reloads, and
 * follows the finger on that element. Where no finger can pull, its button does the same.
 */
@Component({
  selector: 'app-refresher',
  templateUrl: './refresher-component.html',
  styleUrl: './refresher-component.css',
  host: { class: 'pull-to-refresh-material__control' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RefresherComponent implements AfterViewInit {
  /** The pull in px at which letting go reloads. */
  readonly threshold = input(150);
  /** False while the page is not at its top: then a pull only scrolls. */
  readonly allowRefresher = input(true);
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- "refresh" is taken by what the button does
  readonly onRefresh = output<RefreshEvent>();

  private readonly badge = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);
  /** Kept, since the badge may be taken out of it while the page reloads. */
  private container?: HTMLElement;
  private state?: State;
  private distance?: number;
  /** Where in the finger's way the pull began: the way before it only scrolled the page to its top. */
  private offset = 0;

  ngAfterViewInit(): void {
    this.container = this.badge.parentElement!;
    const detach = attachTouchPan({
      element: this.container,
      onpanmove: (event) => this.pull(event),
      onpanend: () => this.release(),
    });
    this.destroyRef.onDestroy(() => {
      detach();
      this.setState(undefined);
    });
  }

  hideRefresher(): void {
    if (!this.state || this.state === 'restoring') return;
    this.setState('restoring');
    void this.rest(RefresherAnimations.restoring(this.badge));
  }

  protected refresh(): void {
    if (this.state && this.state !== 'reached') return;
    this.setState('refreshing');
    this.badge.style.opacity = '1';
    RefresherAnimations.refreshing(this.badge, this.threshold());
    this.onRefresh.emit({ target: this });
  }

  private pull(event: PanEvent): void {
    const { deltaX, deltaY } = event;
    const idle = this.distance === undefined;
    if (!this.allowRefresher() || (this.state && this.state !== 'pulling' && this.state !== 'reached'))
      return;
    // a finger that goes sideways moves a slider, not the page
    if (idle && (deltaY < 0 || Math.abs(deltaX) > deltaY)) return;
    if (event.cancelable) event.preventDefault();
    if (idle) this.offset = deltaY;
    this.distance = Math.max(0, deltaY - this.offset);
    this.setState(this.distance < this.threshold() ? 'pulling' : 'reached');
    RefresherAnimations.pulling(this.badge, this.distance, this.threshold());
  }

  private release(): void {
    if (this.state === 'reached') this.refresh();
    if (this.state !== 'pulling') return;
    this.setState('aborting');
    void this.rest(RefresherAnimations.aborting(this.badge));
  }

  private async rest(animation: Promise<void>): Promise<void> {
    await animation;
    this.badge.removeAttribute('style');
    this.setState(undefined);
    this.distance = undefined;
  }

  private setState(state: State | undefined): void {
    if (state === this.state) return;
    const { classList } = this.container!;
    if (this.state) classList.remove(`pull-to-refresh--${this.state}`);
    if (state) classList.add(`pull-to-refresh--${state}`);
    this.state = state;
  }
}
