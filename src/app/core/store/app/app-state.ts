import { LoadingStatus } from '../../platform/status';
import type { ConfirmationCodeSettings, LoginMode, LoginSettings } from '../../server/records';
import { action, assign, defineState, on } from '../define-state';

/** One entry of the hosting page's list: a brand that works in several countries has an organisation in each. */
export interface Organization {
  id: string;
  name: string;
  countryCode: string;
}

/** Kept on the device. */
export interface AppState {
  name: string;
  organizationId: string;
  organizations: Organization[];
  loadingStatus: LoadingStatus;
  splashScreen: boolean;
  hasMainPageLoaded: boolean;
  confirmationCodeSettings: ConfirmationCodeSettings | null;
  /** A confirmation code or the login settings are being asked for. */
  confirmationCodeSettingsLoading: boolean;
  loginSettings: LoginSettings | null;
  loginActiveMode: LoginMode | null;
  /** The main page's background image last measured, and the main colour found on it. */
  mainPageBgImage: string | null;
  mainPageBgImageMainColor: string | null;
}

const setters = {
  SetOrganizationId: action('[App] Set organization ID', (organizationId: string) => ({ organizationId })),
  SetOrganizations: action('[App] Set organizations', (organizations: Organization[]) => ({
    organizations: [...organizations],
  })),
  SetConfirmationCodeSettings: action(
    '[App] Set confirmation code settings',
    (confirmationCodeSettings: ConfirmationCodeSettings | null) => ({ confirmationCodeSettings }),
  ),
  SetConfirmationCodeSettingsLoading: action(
    '[App] Set confirmation code settings loading',
    (confirmationCodeSettingsLoading: boolean) => ({ confirmationCodeSettingsLoading }),
  ),
  SetLoginSettings: action('[App] Set login settings', (loginSettings: LoginSettings | null) => ({
    loginSettings,
  })),
  SetLoginActiveMode: action('[App] Set login active mode ', (loginActiveMode: LoginMode | null) => ({
    loginActiveMode,
  })),
  SetMainPageBgImage: action('[App] Set main page background image', (mainPageBgImage: string | null) => ({
    mainPageBgImage,
  })),
  SetMainPageBgImageMainColor: action(
    '[App] Set main page background image main color',
    (mainPageBgImageMainColor: string | null) => ({ mainPageBgImageMainColor }),
  ),
};

export const AppActions = {
  ...setters,
  LoadState: action('[App] Load state', (state: Partial<AppState>) => ({ state })),
  ResetState: action('[App] Reset state'),
  SetReadyToLoadState: action('[App] Set Ready To Load state'),
  SetLoadingState: action('[App] Set Loading state'),
  SetReadyToDisplayState: action('[App] Set Ready To Display state'),
  SetLoadingErrorState: action('[App] Set Loading Error state 😢'),
  SetSplashScreen: action('[App] Set splash screen display status', (show: boolean) => ({ show })),
  SetMainPageLoaded: action('[App] Set main page as loaded'),
};

const defaults: AppState = {
  name: 'KVR App',
  organizationId: '',
  organizations: [],
  loadingStatus: LoadingStatus.NotReady,
  splashScreen: true,
  hasMainPageLoaded: false,
  confirmationCodeSettings: null,
  confirmationCodeSettingsLoading: true,
  loginSettings: null,
  loginActiveMode: null,
  mainPageBgImage: null,
  mainPageBgImageMainColor: null,
};

/** The status only moves forward; a finished start, good or bad, stays as it ended. */
const advance = (latestBefore: LoadingStatus, loadingStatus: LoadingStatus) => (state: AppState) =>
  state.loadingStatus <= latestBefore ? { ...state, loadingStatus } : state;

export const AppState = defineState('AppState', defaults, [
  assign(...Object.values(setters)),
  on(AppActions.LoadState, (current, { state }) => {
    // Every start begins at the splash screen, whatever the last run ended with.
    const { loadingStatus, splashScreen, hasMainPageLoaded } = current;
    return { ...current, ...state, loadingStatus, splashScreen, hasMainPageLoaded };
  }),
  on(AppActions.ResetState, () => ({ ...defaults })),
  on(AppActions.SetReadyToLoadState, advance(LoadingStatus.NotReady, LoadingStatus.ReadyToLoad)),
  on(AppActions.SetLoadingState, advance(LoadingStatus.ReadyToLoad, LoadingStatus.Loading)),
  on(AppActions.SetReadyToDisplayState, advance(LoadingStatus.Loading, LoadingStatus.ReadyToDisplay)),
  on(AppActions.SetLoadingErrorState, advance(LoadingStatus.Loading, LoadingStatus.LoadingError)),
  on(AppActions.SetSplashScreen, (state, { show }) => ({ ...state, splashScreen: show })),
  on(AppActions.SetMainPageLoaded, (state) => ({ ...state, hasMainPageLoaded: true })),
]);
