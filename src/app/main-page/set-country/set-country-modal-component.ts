import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AlertService } from '../../core/alerts';
import { injectSheet } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { OrgService } from '../../core/organisation';
import { ApiService, StatefullService } from '../../core/server';
import { MobileStorageManager } from '../../core/storage';
import { AppStateService } from '../../core/store';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { SheetComponent } from '../../ui/sheet';

/** The sheet in which a guest moves the app to the brand's organisation in another country. */
@trackVisit('set-country-modal')
@Component({
  selector: 'app-set-country-modal',
  imports: [SheetComponent, VarTextPipe],
  template: `
    <app-sheet [title]="title">
      <div role="radiogroup" [attr.aria-label]="title">
        @for (organization of organizations(); track organization.id) {
          @let isChosen = organization.id === organizationId();
          <button
            type="button"
            role="radio"
            class="choice app-set-country-modal__country-item"
            [class.app-set-country-modal__country-item_selected]="isChosen"
            [attr.aria-checked]="isChosen"
            (click)="organizationId.set(isChosen ? undefined : organization.id)"
          >
            {{ organization.name }}
          </button>
        }
      </div>
      <button
        footer
        type="button"
        id="app-set-country-modal__button"
        class="button main"
        [disabled]="!organizationId() || isMoving()"
        (click)="setCountry()"
      >
        {{ 'global.selectLabel' | var_text }}
      </button>
    </app-sheet>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SetCountryModalComponent {
  private readonly appState = inject(AppStateService);
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly serverState = inject(StatefullService);
  private readonly storage = inject(MobileStorageManager);
  private readonly nav = inject(NavService);
  private readonly sheet = injectSheet();
  private readonly texts = inject(VariablesStateService);
  /** The brand quillet speaks of regions, not countries. */
  private readonly hasRegions = inject(OrgService).isQuilletOrQuilletFerrow;

  readonly organizationId = signal<string | undefined>(undefined);
  /** The guest has agreed, and the server is being told. */
  protected readonly isMoving = signal(false);
  protected readonly organizations = toSignal(this.appState.organizations(), { initialValue: [] });
  private readonly current = toSignal(this.appState.currentOrganization());
  protected readonly title = this.hasRegions
    ? this.texts.quilletCountrySelectTitle
    : this.texts.getVariable('modal.setCountry.header.text');

  async setCountry(): Promise<void> {
    const chosen = this.organizationId();
    if (!chosen || chosen === this.current()?.id || !(await this.isSure())) return;
    this.isMoving.set(true);
    try {
      await this.api.logout();
    } catch (failure) {
      this.isMoving.set(false);
      return void this.alerts.error(failure);
    }
    await this.storage.clear();
    await this.appState.setOrganizationId(chosen);
    // From here on only the reload helps: a second tap would find the country chosen already.
    await this.serverState.set({ city_id: null }).catch(console.error);
    this.nav.urlWithReload();
    await this.sheet.close();
  }

  private isSure(): Promise<boolean | undefined> {
    const text = (name: string) => this.texts.getVariable(`modal.setCountry.confirm.${name}`);
    return this.alerts.confirm({
      header: text('header'),
      message: this.hasRegions ? this.texts.quilletCountrySelectConfirm : text('message'),
      noText: text('noText'),
      yesText: text('yesText'),
    });
  }
}
