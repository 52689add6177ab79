import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  signal,
  type OnInit,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { wifiOutline } from 'ionicons/icons';
import { interval } from 'rxjs';
import { AlertService } from '../../core/alerts';
import { SafeHtmlPipe } from '../../core/html';
import { PopoverController } from '../../core/kit';
import { ModalCtrlService } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { NetworkStateService } from '../../core/network';
import { type DrawnCode, OrderCodeService, stillWorks } from '../../core/payment-code';
import { NetworkStatus } from '../../core/platform';
import { VarTextPipe } from '../../core/texts';
import { LeftMenuService } from '../menus/left-menu-service';
import { StartQuestion } from '../start/start-question';

const EACH_SECOND_MS = 1000;

/**
 * The page for a guest without a connection. It shows the codes that still work at the till, and the way back into the
 * app.
 */
@Component({
  selector: 'app-offline-page',
  imports: [IonContent, IonIcon, SafeHtmlPipe, VarTextPipe],
  host: { class: 'plain-page' },
  template: `
    <ion-content>
      <main>
        <span class="sign"><ion-icon [icon]="wifiIcon" aria-hidden="true" /></span>
        <h1>{{ (mayStartGoOn() ? 'offlinePage.titleOnline' : 'offlinePage.title') | var_text }}</h1>
        <button class="button main" type="button" (click)="refreshConnectionInfo()">
          {{ 'global.refreshLabel' | var_text }}
        </button>
        @if (codeTemplateHtml()?.length) {
          <p>{{ 'offlinePage.text' | var_text }}</p>
        }
        @for (code of codeTemplateHtml(); track $index) {
          @if (code.kind === 'picture') {
            <div class="offline__code" [innerHTML]="code.content | safeHtml"></div>
          } @else {
            <div
              [class]="'offline__code' + (code.kind === 'number' ? ' offline__code_number one-line' : '')"
              [style.--digits]="code.content.length"
            >
              {{ code.content }}
            </div>
          }
        }
      </main>
    </ion-content>
  `,
  styleUrls: ['../plain-page/plain-page.css', './offline-page-component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OfflinePageComponent implements OnInit, ViewWillEnter, ViewWillLeave {
  private readonly alerts = inject(AlertService);
  private readonly modals = inject(ModalCtrlService);
  private readonly popovers = inject(PopoverController);
  private readonly network = inject(NetworkStateService);
  private readonly orderCodes = inject(OrderCodeService);
  private readonly nav = inject(NavService);
  private readonly leftMenu = inject(LeftMenuService);
  private readonly start = inject(StartQuestion);
  private readonly destroyRef = inject(DestroyRef);
  private keptAway: (() => void)[] = [];

  protected readonly wifiIcon = wifiOutline;
  /** Missing until they are drawn. */
  readonly codeTemplateHtml = signal<DrawnCode[] | undefined>(undefined);
  /** True when the connection has been back at least once: a reload is worth trying then, even if it has gone again. */
  hasNetworkConnection = false;
  private readonly status = toSignal(this.network.networkStatus());
  /** The start has had its answer behind this page. It needs no reload, which would ask a poor line once more. */
  protected readonly mayStartGoOn = computed(
    () => this.start.isHeld() && this.status() !== NetworkStatus.Error,
  );

  constructor() {
    // a swipe must not lead back into the app: the button does, with a new start
    inject(IonRouterOutlet).swipeGesture = false;
    interval(EACH_SECOND_MS)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.dropExpired());
    effect(() => {
      const hasNothingToShow = this.codeTemplateHtml()?.length === 0;
      if (hasNothingToShow && this.mayStartGoOn()) void this.nav.main();
    });
    this.destroyRef.onDestroy(() => this.ionViewWillLeave());
  }

  ngOnInit(): void {
    this.checkOffline();
    void this.loadCode();
  }

  /** Calls that have failed with the connection may still open alerts and questions, which would cover the codes. */
  ionViewWillEnter(): void {
    if (!this.keptAway.length)
      this.keptAway = [this.alerts, this.modals, this.popovers].map((overlays) => overlays.keepAway());
    void this.leftMenu.close();
  }

  ionViewWillLeave(): void {
    this.keptAway.splice(0).forEach((allow) => allow());
  }

  async refreshConnectionInfo(): Promise<void> {
    if (this.mayStartGoOn()) await this.nav.main();
    else if (this.hasNetworkConnection) await this.nav.mainWithReload();
  }

  private checkOffline(): void {
    this.network
      .networkStatus()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((status) => {
        if (status !== NetworkStatus.Error) this.hasNetworkConnection = true;
      });
  }

  private async loadCode(): Promise<void> {
    this.codeTemplateHtml.set(await this.orderCodes.draw(await this.orderCodes.getStoredCodes()));
  }

  private dropExpired(): void {
    this.codeTemplateHtml.update((codes) => (codes?.every(stillWorks) ? codes : codes?.filter(stillWorks)));
  }
}
