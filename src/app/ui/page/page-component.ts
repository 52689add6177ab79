import {
  afterNextRender,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { AlertService } from '../../core/alerts';
import { NavController } from '../../core/kit';
import { LookAgain, lookAgain } from '../../core/look-again';
import { MetricaIdDirective } from '../../shell/analytics';
import { BottomMenuComponent, NavigationStateService } from '../../shell/menus';
import { ErrorPageComponent } from '../error-page';
import { MessagesButtonComponent } from '../messages-button';
import { RefresherComponent, type RefreshEvent } from '../refresher';

/**
 * The frame of a page: header, scrolling content, what stands below. Places for a page's own elements:
 * `start` and `end` beside the title, `header` under it, `skeleton` while loading, `footer` below the content.
 * Whatever stands between the tags is created at once, also while the skeleton shows.
 */
@Component({
  selector: 'app-page',
  imports: [
    BottomMenuComponent,
    ErrorPageComponent,
    IonContent,
    MessagesButtonComponent,
    MetricaIdDirective,
    RefresherComponent,
  ],
  templateUrl: './page-component.html',
  styleUrl: './page-component.css',
  // a page inside the page: so the kit moves the whole of it when it changes pages
  host: { class: 'ion-page page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageComponent {
  readonly title = input('');
  /** A second line under the title, which then is smaller. */
  readonly subtitle = input('');
  /** The title's name for the brand's analytics. */
  readonly titleMarker = input<{ location: string; text: string }>();
  /** Whether there is a button that goes back, or to the main page when nothing is behind. */
  readonly back = input(true, { transform: booleanAttribute });
  /** What that button does instead. */
  readonly backAction = input<() => unknown>();
  /** Whether guests who are logged in reach their messages from here. */
  readonly messages = input(false, { transform: booleanAttribute });
  /** The action code whose tab the bottom menu marks; empty marks none, and without it there is no menu. */
  readonly menu = input<string>();
  readonly loading = input(false);
  readonly failed = input(false);
  /**
   * Loads the page's data again whenever the guest looks again; `isAsked` after a pull or a tap on "try again". Without it
   * the page can't be pulled.
   */
  readonly reload = input<(isAsked: boolean) => Promise<unknown>>();
  /** The page can be pulled although it has no `reload`: what it shows says itself what it loads. */
  readonly pull = input(false, { transform: booleanAttribute });
  /** The content fills the page and moves by itself, such as a map: it is neither scrolled nor pulled. */
  readonly fixed = input(false);
  /** The scroll position in px, at every move. */
  readonly scrolled = output<number>();

  /** For screens that scroll by themselves. */
  readonly content = viewChild.required(IonContent);
  protected readonly menus = inject(NavigationStateService);
  private readonly nav = inject(NavController);
  private readonly again = inject(LookAgain);
  private readonly alerts = inject(AlertService);
  protected readonly atTop = signal(true);
  protected readonly isWaiting = computed(() => this.loading() && !this.failed());

  constructor() {
    afterNextRender(() => void this.followScrolling());
    lookAgain((isAsked) => (this.isWaiting() ? undefined : this.reload()?.(isAsked)));
  }

  /** Neither a listener of the template nor the kit's own event: both cost time at every step of a scroll. */
  private async followScrolling(): Promise<void> {
    const scroller = await this.content().getScrollElement();
    scroller.addEventListener('scroll', () => {
      const { scrollTop } = scroller;
      this.atTop.set(scrollTop <= 0);
      this.scrolled.emit(scrollTop);
    });
  }

  /** As the back button does. */
  async goBack(): Promise<void> {
    const ownAction = this.backAction();
    if (ownAction) await ownAction();
    else if (!(await this.nav.pop())) await this.nav.navigateBack('/main');
  }

  protected async refresh({ target }: RefreshEvent): Promise<void> {
    try {
      await this.again.afresh(true);
    } catch (failure) {
      void this.alerts.error(failure);
    } finally {
      target.hideRefresher();
    }
  }
}
