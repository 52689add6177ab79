import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import type { ViewWillEnter } from '@ionic/angular';
import { filter, map, Subject, switchMap, take } from 'rxjs';
import { CodeLoader, LateBlockComponent } from '../../core/areas';
import { MainPageUpdateStateService } from '../../core/main-page';
import { NavService } from '../../core/navigation';
import { ConnectionSigns } from '../../core/network';
import { OrgService } from '../../core/organisation';
import { NavigationActionCode } from '../../core/platform';
import {
  AppLoadingStateService,
  AppSettingsStateService,
  AppStateService,
  StyleStateService,
} from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import { NavigationActionService } from '../../shell/actions';
import { EcomGoalCode, WexorService } from '../../shell/events';
import { AppStartService, FIRST_SCREEN } from '../../shell/start';
import { ShopAtStart } from '../../order/at-start';
import { MainPageSkeletonComponent } from '../../ui/main-page-skeleton';
import { PageComponent } from '../../ui/page';
import { BrandCardService } from '../balance-card/brand-card-service';
import { MainPageStateService } from '../data';
import { MainPageBlocksComponent } from './main-page-blocks-component';

/** The home screen: the blocks that the server describes, or a map of the sale points. */
@Component({
  selector: 'app-main',
  imports: [LateBlockComponent, MainPageBlocksComponent, MainPageSkeletonComponent, PageComponent],
  templateUrl: './main-component.html',
  styleUrl: './main-component.css',
  encapsulation: ViewEncapsulation.None, // it colours the frame that it stands in
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MainComponent implements ViewWillEnter {
  private readonly destroyRef = inject(DestroyRef);
  private readonly state = inject(MainPageStateService);
  private readonly appStart = inject(AppStartService);
  private readonly firstScreen = inject(FIRST_SCREEN);
  private readonly code = inject(CodeLoader);
  private readonly appState = inject(AppStateService);
  private readonly loadingState = inject(AppLoadingStateService);
  private readonly style = inject(StyleStateService);
  private readonly nav = inject(NavService);
  private readonly signs = inject(ConnectionSigns);
  private readonly actions = inject(NavigationActionService);
  private readonly events = inject(WexorService);
  protected readonly settings = inject(AppSettingsStateService);
  protected readonly org = inject(OrgService);

  protected readonly title = toSignal(
    inject(VariablesStateService).getReactiveVariable('organization.header.title'),
  );
  /** The brand's own CSS may bring a picture for the menu button. */
  protected readonly changedBurgerIcon = computed(
    () => !!this.style.getStyleStateInstance().customCss?.includes('icon-menu'),
  );
  private readonly organizations = toSignal(this.appState.organizations(), { initialValue: [] });
  private readonly organization = toSignal(this.appState.currentOrganization());
  protected readonly countryName = computed(() =>
    this.organizations().length > 1 ? this.organization()?.name : undefined,
  );
  private readonly shop = inject(ShopAtStart);
  protected readonly cityName = computed(() =>
    this.shop.isMultiCity && this.shop.cityId ? this.shop.cityName : null,
  );

  protected readonly data = computed(() => this.state.data);
  protected readonly hasFailed = toSignal(this.state.isErrorResponse$, { initialValue: false });
  /** The page in sight is no longer the right one, and its successor is on its way. */
  private readonly isOutdated = signal(false);
  /** The catalogue is the main page, but the guest has declined what it asks for. */
  protected readonly isCatalogueRefused = signal(false);
  /** The brand's own card loads beside the page's data. The blocks wait for it, or they would jump when it comes. */
  private readonly brandCard = inject(BrandCardService).card;
  private readonly awaitsCard = computed(
    () => this.settings.mainPageTypeDefault && this.brandCard() === undefined,
  );
  protected readonly isLoading = computed(() => !this.data() || this.awaitsCard() || this.isOutdated());

  protected readonly map = () => import('../map/main-page-map-component').then((m) => m.MainPageMapComponent);
  protected readonly receiptPrompt = async () => {
    await this.firstScreen;
    return this.code.loadInTime(() =>
      import('../receipt-prompt/receipt-prompt-component').then((m) => m.ReceiptPromptComponent),
    );
  };

  /** For the map: the page is about to be shown. */
  protected readonly updateMap$ = new Subject<boolean>();

  constructor() {
    void this.open();
    inject(MainPageUpdateStateService)
      .updateMainPageEvent$.pipe(takeUntilDestroyed())
      .subscribe(() => void this.replacePage());
  }

  ionViewWillEnter(): void {
    this.updateMap$.next(true);
  }

  /** After a failure there is no page to keep. */
  protected readonly doRefresh = (isAsked: boolean) =>
    this.hasFailed() ? this.tryAgain() : this.state.fetchMainPage(true, isAsked, this.destroyRef, true);

  protected openMenu(): void {
    this.actions.doAction({ action: NavigationActionCode.MENU });
  }

  protected onCountryNameClick(): void {
    void this.nav.openModal('SetCountryModalComponent', { cssClass: 'large-height' });
  }

  protected onCityNameClick(): void {
    void this.nav.openModal('CitiesListPage', { cssClass: 'large-height' });
  }

  protected async openCatalogue(): Promise<void> {
    const isOpen = await this.nav.navigateRoot('/shop/category-list', { replaceUrl: true });
    this.isCatalogueRefused.set(!isOpen);
  }

  private async open(): Promise<void> {
    await this.appStart.ready().catch(() => undefined); // the load below tells of the failure
    if (this.settings.mainPageTypeCatalog) {
      await this.openCatalogue();
      this.endStart();
      return;
    }
    this.events.getEvents().goal(EcomGoalCode.VisitMainPage);
    this.shop.leaveBrand(); // not when the page has come: by then the guest may have chosen the next brand
    this.followCity();
    if (this.state.isOutdated) await this.replacePage();
    else await this.getMainPage(false, true);
  }

  /** Once the first page has come: loads it anew for each other city. */
  private followCity(): void {
    this.state.data$
      .pipe(
        take(1),
        switchMap(() => this.shop.cityId$),
        filter(Boolean),
        // The first city is the one that the server has kept: its page is mostly the one in sight. A map follows by itself.
        map((_, at) => at === 0 || this.settings.mainPageTypeMap),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((staysInSight) => {
        if (!staysInSight) void this.replacePage();
        else if (this.shop.cityId !== this.state.cityId) void this.getMainPage(true, true);
      });
  }

  /** An app that could not start has to be loaded anew. Without a network that would end at the browser's error page. */
  private tryAgain(): Promise<void> {
    return this.appStart.ready().then(
      () => this.replacePage(),
      () => this.signs.network().then(() => this.nav.mainWithReload()),
    );
  }

  /** Loads behind the skeleton. */
  private async replacePage(): Promise<void> {
    this.isOutdated.set(true);
    await this.getMainPage(true).finally(() => this.isOutdated.set(false));
  }

  /** What is in sight stays while it loads, and after the failure of a load that the guest has not asked for. */
  private async getMainPage(force = false, isQuiet = false): Promise<void> {
    try {
      await this.state.fetchMainPage(true, force, this.destroyRef, isQuiet);
      this.endStart();
    } catch (failure) {
      this.loadingState.setSplashScreenState(false); // the error stands on the page
      console.error(failure);
    }
  }

  private endStart(): void {
    this.loadingState.setSplashScreenState(false);
    this.loadingState.setMainPageLoadedState();
  }
}
