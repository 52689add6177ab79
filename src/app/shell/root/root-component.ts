import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, Injector, signal, type Type } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, NavigationError, Router } from '@angular/router';
import { StatusBar } from '@capacitor/status-bar';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { distinctUntilChanged, filter, firstValueFrom, map, of, switchMap, take, timer } from 'rxjs';
import { CodeLoader } from '../../core/areas';
import { hideLostPictures } from '../../core/images';
import { InlineCssComponent } from '../../core/inline-css';
import { AppLoadingService } from '../../core/main-page';
import { iosTransitionAnimation } from '../../core/kit';
import { TextLinksService } from '../../core/navigation';
import { PlatformService } from '../../core/platform';
import { StorageService } from '../../core/storage';
import { AppLoadingStateService, AppStateService, StyleStateService } from '../../core/store';
import { MetricaService } from '../analytics';
import { WexorService } from '../events';
import { OverlayHistoryService } from '../back-button/overlay-history-service';
import { NavigationStateService } from '../menus';
import { LeftMenuService } from '../menus/left-menu-service';
import type { SideMenuComponent } from '../menus/side-menu-component';
import { loadForOffline } from '../offline/load-for-offline';
import { hideSplashScreen, showSplashScreen } from '../splash/splash-screen';
import { AppStartService } from '../start/app-start-service';
import { BootstrapService } from '../start/bootstrap-service';
import { FIRST_SCREEN } from '../start/first-screen';
import { themeVariables } from './theme-style';

const MAIN_PAGE = '/main';
/** When the next page opens within this time, no sign of loading is shown. */
const AT_ONCE_MS = 300;
/** The splash screen stays so long after the first page is ready, because that page has yet to be drawn. */
const SPLASH_SCREEN_REST_MS = 500;

/** The frame around every screen: menu, page stack, the brand's theme, and what follows each change of page. */
@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet, NgComponentOutlet],
  template: `
    <ion-app class="scanner-hide" [class.web]="platform.isWeb" (pointerdown)="noteTab($event)">
      <ng-container *ngComponentOutlet="sideMenu(); inputs: { swipeGesture: isSwipeGesture() }" />
      <ion-router-outlet
        id="my-content"
        mode="ios"
        [swipeGesture]="isInApp"
        [animated]="!isOnTab()"
        [animation]="pageTransition"
      />
      @if (isOnTheWay()) {
        <div class="way" role="progressbar" aria-label="Страница загружается"></div>
      }
    </ion-app>
  `,
  styleUrl: './root-component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RootComponent extends InlineCssComponent {
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly appState = inject(AppStateService);
  private readonly loadingState = inject(AppLoadingStateService);
  private readonly appLoading = inject(AppLoadingService);
  private readonly style = inject(StyleStateService);
  private readonly storage = inject(StorageService);
  private readonly appStart = inject(AppStartService);
  private readonly menus = inject(NavigationStateService);
  private readonly metrica = inject(MetricaService);
  private readonly events = inject(WexorService);
  private readonly firstScreen = inject(FIRST_SCREEN);
  protected readonly platform = inject(PlatformService);
  private readonly code = inject(CodeLoader);
  protected readonly sideMenu = signal<Type<SideMenuComponent> | null>(null);
  /** In a phone's browser the browser itself goes back when the guest swipes from the edge. */
  protected readonly isInApp = this.platform.isNativePlatform();

  private readonly pages$ = this.router.events.pipe(
    filter((event) => event instanceof NavigationEnd),
    map((event) => event.urlAfterRedirects),
  );
  /**
   * Given here, because the kit would load its own at the first change of page: late, and without a network not at all.
   */
  protected readonly pageTransition = iosTransitionAnimation;
  /**
   * Whether the guest has touched a tab last. It changes the page at once: while one slides no button takes a tap, and a
   * slip could not be put right.
   */
  protected readonly isOnTab = signal(false);
  /** The menu opens by a swipe from the edge on the main page only. On other pages the same swipe goes back. */
  protected readonly isSwipeGesture = toSignal(
    this.pages$.pipe(map((address) => address.split('?')[0] === MAIN_PAGE)),
    { initialValue: true },
  );

  /** True while the data of the next page is being loaded. Meanwhile the present page stays in sight. */
  protected readonly isOnTheWay = toSignal(
    toObservable(this.router.currentNavigation).pipe(
      map((navigation) => !!navigation?.previousNavigation), // at the start there is no page in sight
      distinctUntilChanged(),
      switchMap((isLeaving) => (isLeaving ? timer(AT_ONCE_MS).pipe(map(() => true)) : of(false))),
    ),
    { initialValue: false },
  );

  constructor() {
    super();
    inject(BootstrapService); // creating it begins the second stage of the start
    inject(OverlayHistoryService).enable();
    inject(TextLinksService);
    inject(LeftMenuService).drawBy(async () =>
      this.sideMenu.set((await import('../menus/side-menu-component')).SideMenuComponent),
    );
    firstValueFrom(this.pages$).then(takeAwayFirstSign, console.error);
    this.initializeApp().catch((error: unknown) => console.error(error));
    fetchFont();
    void this.initKeyboardSub();
    void this.prepareForOffline();
    this.keepFocus().catch(console.warn);
    hideLostPictures(document);
  }

  override inlineCss(): string {
    const { customCss } = this.style.getStyleStateInstance();
    return `${this.theme()}\n${this.contentHeightFix()}\n${customCss ?? ''}`;
  }

  /** A picture covers the main page, and its colour counts there as soon as it is known. */
  private theme(): string {
    const style = this.style.getStyleStateInstance();
    const { mainPageBgImage, mainPageBgImageMainColor } = this.appState;
    const isMeasured = !!style.backgroundImage && style.backgroundImage === mainPageBgImage;
    const mainPageBackgroundColor = (isMeasured && mainPageBgImageMainColor) || style.mainPageBackgroundColor;
    return themeVariables({ ...style, mainPageBackgroundColor });
  }

  protected noteTab({ target }: Event): void {
    this.isOnTab.set(!!(target as Element).closest('app-bottom-menu'));
  }

  private async initializeApp(): Promise<void> {
    await firstValueFrom(this.appState.readyToLoad());
    this.initSplashScreenSub();
    this.loadingState.setSplashScreenState(true);
    this.initMainPageLoadingSub();
    await this.appStart.ready(); // not the whole start, which a guest's first tap may well precede
    this.keepTheme();
    this.initRouterEventsSub();
    await this.firstScreen;
    this.initMainPageLoadedSub();
  }

  /** Keeps the brand's colours for the hosting page, which begins the next start in them. Those of the last start go. */
  private keepTheme(): void {
    if (this.isInApp) return; // there the splash screen lies over it
    void this.storage.set('theme', this.theme());
    document.getElementById('last-theme')?.remove();
  }

  private initSplashScreenSub(): void {
    this.loadingState
      .splashScreenState()
      .pipe(switchMap((show) => (show ? of(true) : timer(SPLASH_SCREEN_REST_MS).pipe(map(() => false)))))
      .subscribe((show) => {
        if (show) showSplashScreen();
        else this.uncoverFirstPage();
      });
  }

  private uncoverFirstPage(): void {
    const color = this.style.getNavBackgroundColor()?.slice(1); // the plugin adds the "#" itself
    if (color && this.platform.isNativePlatform()) {
      StatusBar.setBackgroundColor({ color }).catch((error: unknown) => console.error(error));
    }
    hideSplashScreen();
  }

  /** The main page hides the splash screen itself when its data is there. Any other first page is ready at once. */
  private initMainPageLoadingSub(): void {
    this.appLoading
      .isMainPageLoading()
      .pipe(take(1))
      .subscribe((isMainPage) => {
        if (!isMainPage) this.loadingState.setSplashScreenState(false);
      });
  }

  private initRouterEventsSub(): void {
    this.pages$.subscribe((address) => this.reportPage(address));
    this.router.events.subscribe((event) => {
      if (!(event instanceof NavigationError)) return;
      console.error(event.error);
      // the first page of the app has failed, and there is no earlier one to stay on
      const isBlank = !this.router.lastSuccessfulNavigation();
      if (isBlank && !event.url.startsWith('/main'))
        void this.router.navigateByUrl('/main', { replaceUrl: true });
    });
  }

  private reportPage(address: string): void {
    const eventName = this.metrica.map[address];
    if (eventName) void this.metrica.event(eventName);
    const state = this.events.getState();
    state.setRoute(address);
    state.setTitle(realTitle() ?? eventName ?? '');
    this.events.visitPage();
  }

  private initMainPageLoadedSub(): void {
    this.loadingState
      .hasMainPageLoaded()
      .pipe(filter(Boolean))
      .subscribe(() => {
        const tasks = [this.listenToLinks()];
        if (this.platform.isNativePlatform()) tasks.push(this.updateApp());
        for (const task of tasks) task.catch((error: unknown) => console.error(error));
      });
  }

  private async listenToLinks(): Promise<void> {
    const { DeepLinkService } = await this.code.loadInTime(() => import('../deep-links/deep-link-service'));
    this.injector.get(DeepLinkService).listen();
  }

  private async updateApp(): Promise<void> {
    const { AppUpdateService } = await import('../app-update/app-update-service');
    await this.injector.get(AppUpdateService).inAppUpdate();
  }

  private async prepareForOffline(): Promise<void> {
    await this.firstScreen;
    await this.code.loadInTime(() => loadForOffline(this.injector));
  }

  private async keepFocus(): Promise<void> {
    await this.firstScreen;
    (await import('./keep-focus')).keepFocusOnTopScreen();
  }

  private async initKeyboardSub(): Promise<void> {
    if (!this.platform.isNativePlatform() || !this.platform.isIos) return;
    const { fitPageAboveKeyboard } = await import('./ios-keyboard');
    fitPageAboveKeyboard(this.platform.height);
  }

  /** Web views before version 11 count the bars into the content's height. */
  private contentHeightFix(): string {
    const { isIos, version, browserName, browserVersion } = this.platform;
    const isOld =
      (isIos && parseFloat(version) < 11) || (browserName === 'Safari' && parseFloat(browserVersion) < 11);
    return isOld ? `ion-content { height: calc(100% - ${this.menus.showBottomMenu ? 94 : 44}px); }` : '';
  }
}

/**
 * Removes the sign of loading that the hosting page shows from the start. Until the first page has its data, the screen
 * would be white without it.
 */
function takeAwayFirstSign(): void {
  document.querySelector('body > .first-paint')?.remove();
}

/** Loads all parts of the font while the server answers. Each part that came later would draw all text anew. */
function fetchFont(): void {
  if ('fonts' in document) document.fonts.load('1em Onest', 'zя₽').catch(console.warn);
}

/** The title of the page in sight. Some pages of the stack have an empty one. */
function realTitle(): string | undefined {
  const titles = [...document.querySelectorAll('.head h1, ion-header h1')].map((title) =>
    title.textContent?.trim(),
  );
  return titles.find(Boolean);
}
