import { inject, Injectable } from '@angular/core';
import { filter, type Observable } from 'rxjs';
import { NavService } from '../../navigation/nav-service';
import { GlobalWindow } from '../../platform/global-window';
import { PlatformService } from '../../platform/platform-service';
import { LoadingStatus } from '../../platform/status';
import type { ConfirmationCodeSettings, LoginMode, LoginSettings } from '../../server/records';
import { MobileStorageManager } from '../../storage/mobile-storage-manager';
import { StateFacade } from '../state-facade';
import { AppActions, AppState, type Organization } from './app-state';

/** The organisation for which the app runs, how far the start has come, and what the login remembers. */
@Injectable({ providedIn: 'root' })
export class AppStateService extends StateFacade<AppState> {
  private readonly page = inject(GlobalWindow);
  private readonly nav = inject(NavService);
  private readonly stored = inject(MobileStorageManager);
  private readonly platform = inject(PlatformService);
  private inited = false;

  readonly confirmationCodeSettings$ = this.get$('confirmationCodeSettings');
  readonly confirmationCodeSettingsLoading$ = this.get$('confirmationCodeSettingsLoading');
  readonly loginSettings$ = this.get$('loginSettings');
  readonly loginByVkIdEnabled$ = this.select(({ loginSettings }) => loginSettings?.login_vk_enabled);
  readonly loginByPhoneEnabled$ = this.select(({ loginSettings }) => loginSettings?.login_phone_enabled);
  readonly loginByEmailEnabled$ = this.select(({ loginSettings }) => loginSettings?.login_email_enabled);
  readonly loginActiveMode$ = this.get$('loginActiveMode');

  constructor() {
    super(AppState);
  }

  /** Takes up the organisation of the last run, or the only one that the page lists, or lets the guest choose. */
  async init(): Promise<void> {
    if (this.inited) return;
    this.inited = true;

    await this.stored.load();
    const organizations = this.listedOrganizations();
    await this.setOrganizations(organizations);

    const chosenId = this.getOrganizationId();
    if (organizations.some(({ id }) => id === chosenId)) {
      this.page.ORGANIZATION_ID = chosenId;
      return this.openForLoading();
    }

    // The chosen organisation is not in the list any more: the next one must not get its stored data.
    if (chosenId) await this.stored.clear();
    await this.resetState();
    await this.setOrganizations(organizations);
    if (organizations.length === 1) {
      await this.setOrganizationId(organizations[0].id);
      return this.openForLoading();
    }
    setTimeout(() => void this.nav.setCountry());
  }

  setOrganizationId(id: string): Promise<void> {
    return this.dispatch(new AppActions.SetOrganizationId(id));
  }

  setOrganizations(organizations: Organization[]): Promise<void> {
    return this.dispatch(new AppActions.SetOrganizations(organizations));
  }

  resetState(): Promise<void> {
    return this.dispatch(new AppActions.ResetState());
  }

  setReadyToLoadState(): void {
    void this.dispatch(new AppActions.SetReadyToLoadState());
  }

  setLoadingState(): void {
    void this.dispatch(new AppActions.SetLoadingState());
  }

  setLoadingErrorState(): void {
    void this.dispatch(new AppActions.SetLoadingErrorState());
  }

  setReadyToDisplayState(): void {
    void this.dispatch(new AppActions.SetReadyToDisplayState());
  }

  loadingStatus(): Observable<LoadingStatus> {
    return this.get$('loadingStatus');
  }

  /** Gives its first value once the app may ask the server. */
  readyToLoad(): Observable<LoadingStatus> {
    return this.loadingStatus().pipe(filter((status) => status > LoadingStatus.NotReady));
  }

  organizations(): Observable<Organization[]> {
    return this.get$('organizations');
  }

  currentOrganization(): Observable<Organization | undefined> {
    return this.select(({ organizations, organizationId }) =>
      organizations.find(({ id }) => id === organizationId),
    );
  }

  getOrganizationId(): string {
    return this.get('organizationId');
  }

  setConfirmationCodeSettingsLoading(isLoading: boolean): void {
    void this.dispatch(new AppActions.SetConfirmationCodeSettingsLoading(isLoading));
  }

  setConfirmationCodeSettings(settings: ConfirmationCodeSettings | null): void {
    void this.dispatch(new AppActions.SetConfirmationCodeSettings(settings));
  }

  setLoginSettings(settings: LoginSettings | null): void {
    void this.dispatch(new AppActions.SetLoginSettings(settings));
  }

  get loginSettings(): LoginSettings | null {
    return this.get('loginSettings');
  }

  get loginByEmailEnabled(): boolean | undefined {
    return this.loginSettings?.login_email_enabled;
  }

  setLoginActiveMode(mode: LoginMode | null): Promise<void> {
    return this.dispatch(new AppActions.SetLoginActiveMode(mode));
  }

  get loginActiveMode(): LoginMode | null {
    return this.get('loginActiveMode');
  }

  setMainPageBgImage(address: string | null): void {
    void this.dispatch(new AppActions.SetMainPageBgImage(address));
  }

  get mainPageBgImage(): string | null {
    return this.get('mainPageBgImage');
  }

  setMainPageBgImageMainColor(color: string | null): void {
    void this.dispatch(new AppActions.SetMainPageBgImageMainColor(color));
  }

  get mainPageBgImageMainColor(): string | null {
    return this.get('mainPageBgImageMainColor');
  }

  private listedOrganizations(): Organization[] {
    try {
      const list: unknown = JSON.parse(this.page.ORGANIZATIONS ?? '[]');
      return Array.isArray(list) ? list : [];
    } catch (error) {
      console.error('The page lists its organisations in a form that cannot be read', error);
      return [];
    }
  }

  /** On Android the first page of the stack has to be one that the back button may leave. */
  private async openForLoading(): Promise<void> {
    if (this.platform.isAndroid) await this.nav.navigateRoot('/stub', { animated: false });
    else this.setReadyToLoadState();
  }
}
