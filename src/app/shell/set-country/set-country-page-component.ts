import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import type { ViewDidEnter, ViewWillEnter } from '@ionic/angular';
import { MenuController } from '../../core/kit';
import { ConnectionSigns } from '../../core/network';
import { OrgService } from '../../core/organisation';
import { GlobalWindow } from '../../core/platform';
import { AppLoadingStateService, AppStateService } from '../../core/store';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { hideSplashScreen } from '../splash/splash-screen';

/**
 * A brand that works in several countries has an organisation in each. The guest chooses one before anything is loaded.
 */
@Component({
  selector: 'app-set-country-page',
  imports: [IonContent, IonRadio, IonRadioGroup, VarTextPipe],
  host: { class: 'plain-page' },
  templateUrl: './set-country-page-component.html',
  styleUrl: './set-country-page-component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SetCountryPageComponent implements ViewWillEnter, ViewDidEnter {
  private readonly appState = inject(AppStateService);
  private readonly loadingState = inject(AppLoadingStateService);
  private readonly menu = inject(MenuController);
  private readonly signs = inject(ConnectionSigns);
  private readonly texts = inject(VariablesStateService);
  private readonly window = inject(GlobalWindow);

  readonly organizationId = signal('');
  readonly organizations = toSignal(this.appState.organizations(), { initialValue: [] });
  protected readonly title = inject(OrgService).isQuilletOrQuilletFerrow
    ? this.texts.quilletCountrySelectTitle
    : this.texts.getVariable('setCountryModal.title');

  ionViewWillEnter(): void {
    this.loadingState.setSplashScreenState(false);
    hideSplashScreen();
  }

  constructor() {
    inject(IonRouterOutlet).swipeGesture = false; // there is no way back
  }

  ionViewDidEnter(): void {
    void this.menu.swipeGesture(false);
  }

  async setCountry(): Promise<void> {
    if (!this.organizationId()) return;
    await this.appState.setOrganizationId(this.organizationId());
    this.loadingState.setSplashScreenState(true);
    await this.signs.network(); // without one the browser would show its own error page
    this.window.location.reload(); // the address is still that of the link which has opened the app
  }
}
