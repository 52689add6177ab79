import { isSafeAddress } from '../../src/shared/address-guard';
import type { ListenersService } from '../dom/listeners-service';
import { createNode } from '../dom/node';
import { ButtonElementComponent } from '../elements/button-element-component';
import { KvrButtonElementComponent, type KvrButtonProps } from '../elements/kvr-button-element-component';
import type { WidgetElementComponent } from '../elements/widget-element-component';
import { InputElementComponent } from '../inputs/input-element-component';
import { fillPlaceholders } from '../page/fill-placeholders';
import type { WidgetPageComponent } from '../page/widget-page-component';
import { InputElementName } from '../records/input-element-name';
import {
  TimerActionType,
  type NextWidget,
  type WidgetButtonAction,
  type WidgetCancelAction,
  type WidgetHoverAction,
  type WidgetTimerAction,
} from '../records/widget-actions';
import {
  WidgetPageEventType,
  type DataProps,
  type WidgetDataItem,
  type WidgetPageEvents,
} from '../records/widget-events';
import { WidgetModeType } from '../records/widget-props';
import { KvrApiService, type NewUser } from '../server/kvr-api-service';
import type { WidgetReports } from './widget-reports';

/** The widget, as its actions see it. */
export interface ActingWidget {
  readonly currentPageId: string | undefined;
  /** Whether that page has fully appeared and is not leaving. */
  readonly isSettled: boolean;
  /** of all its pages, as they are now */
  readonly elements: readonly WidgetElementComponent[];
  /** All pages tell at once what they would tell when they are ready. */
  handOverValues(): void;
  close(next?: NextWidget): void;
  closeWithDelay(milliseconds: number): void;
  /** A page for which the visitor has asked begins in their sight. */
  changePage(pageId: string | undefined, isAskedFor?: boolean): void;
}

export interface ActionOptions {
  mode: WidgetModeType;
  gamificationId?: string;
  gamificationPageId?: string;
  kvrOrganizationId?: string;
}

const WAIT = 'Подождите...';
const REGISTRATION_FAILED = 'Произошла ошибка! Пожалуйста, попробуйте позже.';

/** What a widget does when something happens on its pages. It keeps what the visitor has entered and pressed. */
export class WidgetActions {
  /** in the order in which each value was first reported */
  readonly data: WidgetDataItem[] = [];
  /** about the button, close element or timer that acted last */
  private extraData?: DataProps;
  private readonly buttonLog: DataProps[] = [];
  private readonly kvrApiService = new KvrApiService();
  private isRegistering = false;

  constructor(
    private readonly widget: ActingWidget,
    private readonly reports: WidgetReports,
    private options: ActionOptions,
  ) {}

  handlePageEvents({ wrapper }: WidgetPageComponent, listeners: ListenersService): void {
    const on = <Type extends keyof WidgetPageEvents>(
      event: Type,
      act: (detail: WidgetPageEvents[Type]) => void,
    ) => {
      const method = ({ detail }: CustomEvent<WidgetPageEvents[Type]>) => act(detail);
      listeners.add({ element: wrapper, event, method });
    };
    /** An action may come before the page is ready, and needs all that the form and the links hold. */
    const onAction: typeof on = (event, act) =>
      on(event, (detail) => {
        this.widget.handOverValues();
        act(detail);
      });
    on(WidgetPageEventType.DATA_CHANGE, (item) => this.onDataChange(item));
    onAction(WidgetPageEventType.BUTTON_CLICK, (action) => this.onButtonClick(action));
    onAction(WidgetPageEventType.KVR_BUTTON_CLICK, (props) => void this.onKvrButtonClick(props));
    onAction(WidgetPageEventType.CANCEL_CLICK, (action) => this.onCancelClick(action));
    onAction(WidgetPageEventType.TIMER_END, (action) => this.onTimerEnd(action));
    onAction(WidgetPageEventType.ELEMENT_HOVER, (action) => this.onHoverAction(action));
    on(WidgetPageEventType.PAGE_READY, () => this.setDisabledButton());
    on(WidgetPageEventType.EXTRA_DATA_CHANGE, (data) => (this.extraData = data));
    on(WidgetPageEventType.BUTTON_CLICK_LOG, (data) => this.buttonLog.push(data));
  }

  /** Buttons that submit wait until the current page is filled in. */
  setDisabledButton(): void {
    const disabled = !this.validateData();
    for (const element of this.widget.elements) {
      if (element instanceof ButtonElementComponent) element.setDisabled(disabled);
      if (element instanceof KvrButtonElementComponent) element.setDisabled(disabled || this.isRegistering);
    }
  }

  /** Some buttons submit by themselves as soon as their page is shown. */
  onPageShowed({ elements }: WidgetPageComponent): void {
    const buttons = elements.filter((element) => element instanceof ButtonElementComponent);
    const acting = buttons.filter(({ props }) => props.buttonActionShow?.type);
    if (acting.length) this.widget.handOverValues();
    const log = [...this.buttonLog, ...acting.map((button) => button.getDataProps())];
    for (const { props } of acting) {
      const type = props.buttonActionShow?.type;
      if (type === 'submit') this.reportSubmit(this.options.gamificationId, log);
      else warnOfAction(type);
    }
  }

  private onDataChange(item: WidgetDataItem): void {
    const known = this.data.find(({ id }) => id === item.id);
    if (known) Object.assign(known, { value: item.value, meta: item.meta });
    else this.data.push(item);
    this.setDisabledButton();
  }

  private onButtonClick(action: WidgetButtonAction): void {
    const { type, pageId, widgetHash } = action;
    switch (type) {
      case 'submit':
        if (!this.validateData(true)) return;
        this.reportClick();
        this.reportSubmit();
        return this.widget.close();
      case 'submitAndPage':
        if (!this.validateData(true)) return;
        this.reportClick();
        this.reportSubmit();
        return this.changePage(pageId, action);
      case 'gamificationPage':
        if (this.validateData(true)) this.openGamificationPage(action);
        return;
      case 'link':
        this.reportClick();
        return openLink(fillPlaceholders(action.link ?? '', this.data, encodeURIComponent));
      case 'next':
        this.reportClick();
        return this.widget.close({ hash: widgetHash ?? '', pageId });
      case 'cancel':
        this.reports.cancel([this.extraData]);
        return this.widget.close();
      case 'page':
        this.reportClick();
        return this.changePage(pageId, action);
      case 'randomPage': {
        const pages = action.pages ?? [];
        if (!pages.length || !this.validateData(true)) return;
        this.reportClick();
        return this.changePage(pages[Math.floor(Math.random() * pages.length)], action);
      }
      default:
        warnOfAction(type);
    }
  }

  /** Only a popup belongs to a game; elsewhere the button just closes the widget. */
  private openGamificationPage(action: WidgetButtonAction): void {
    const { gamificationId, gamificationPageId, mode } = this.options;
    this.reportClick();
    if (mode !== WidgetModeType.BASIC) return this.widget.close();
    this.reportSubmit(gamificationId);
    if (gamificationId && gamificationPageId) {
      this.widget.changePage(gamificationPageId);
      this.options = { ...this.options, gamificationId: undefined, gamificationPageId: undefined };
    }
    this.closeLater(action);
  }

  private onCancelClick(action: WidgetCancelAction): void {
    this.reports.cancel([this.extraData]);
    if (action.type === 'page') this.changePage(action.next, action);
    else this.widget.close(action.type === 'next' ? { hash: action.next ?? '' } : undefined);
  }

  private onTimerEnd({ type, widgetHash, pageId, needTrack, elementPageId }: WidgetTimerAction): void {
    if (elementPageId !== this.widget.currentPageId) return;
    if (!Object.values(TimerActionType).includes(type)) return warnOfAction(type);
    if (needTrack) this.reports.timerEnd([this.extraData]);
    if (type === TimerActionType.PAGE) this.widget.changePage(pageId);
    else this.widget.close(type === TimerActionType.NEXT ? { hash: widgetHash ?? '', pageId } : undefined);
  }

  /** What appears under a resting pointer was not pointed at: two pages would call each other for ever. */
  private onHoverAction({ type, endpoint, widgetHash, pageId }: WidgetHoverAction): void {
    if (!this.widget.isSettled) return;
    if (type === 'page') {
      this.widget.changePage(endpoint);
    } else if (type === 'next') {
      this.reportClick();
      this.widget.close({ hash: widgetHash ?? '', pageId });
    } else {
      warnOfAction(type);
    }
  }

  private async onKvrButtonClick(button: KvrButtonProps): Promise<void> {
    this.setRegistering(true);
    const { success, already_registered } = await this.kvrApiService.registerNewUser(this.newUser(button));
    this.setRegistering(false);
    const action = already_registered ? button.kvrButtonActionExists : button.kvrButtonActionRegistered;
    if (!success) window.alert(REGISTRATION_FAILED);
    else if (action) this.onButtonClick(action);
  }

  private setRegistering(isRegistering: boolean): void {
    this.isRegistering = isRegistering;
    this.setDisabledButton();
    for (const element of this.widget.elements) {
      if (element instanceof KvrButtonElementComponent) element.setLabel(isRegistering ? WAIT : undefined);
    }
  }

  private newUser({ buyerGroup, registrationChannel }: KvrButtonProps): NewUser {
    const fields = new Map(
      this.inputs.map((input) => input.getElementInput()).map((field) => [field?.name, field?.value]),
    );
    const name =
      `${fields.get(InputElementName.FIRST_NAME) ?? ''} ${fields.get(InputElementName.LAST_NAME) ?? ''}`.trim();
    return {
      phone: fields.get(InputElementName.PHONE)?.replace(/\D/g, '') || undefined,
      buyer_group_id: buyerGroup?.id,
      sale_point_id: registrationChannel?.id,
      name: name || undefined,
      birth_date: fields.get(InputElementName.BIRTH_DATE) || undefined,
      organization_id: this.options.kvrOrganizationId,
    };
  }

  private get inputs(): InputElementComponent[] {
    return this.widget.elements.filter((element) => element instanceof InputElementComponent);
  }

  /** Whether the current page may be sent. What nobody sees can't be filled in. */
  private validateData(markTouched = false): boolean {
    const inputs = this.inputs.filter(
      (input) =>
        input.props.pageId === this.widget.currentPageId && input.getElementVisibility() !== 'hidden',
    );
    const valid = inputs.every((input) => input.getValid());
    if (!valid && markTouched) inputs.forEach((input) => input.markInputAsTouched());
    return valid;
  }

  private changePage(pageId: string | undefined, action: { closeAfter?: number | string }): void {
    this.widget.changePage(pageId, true);
    this.closeLater(action);
  }

  private closeLater({ closeAfter }: { closeAfter?: number | string }): void {
    const seconds = Number(closeAfter);
    if (seconds > 0) this.widget.closeWithDelay(seconds * 1000);
  }

  private reportClick(): void {
    this.reports.click([this.extraData]);
  }

  private reportSubmit(gamificationId?: string, log = this.buttonLog): void {
    const forgone = this.inputs.filter(({ isForgone }) => isForgone).map(({ inputId }) => `${inputId}_`);
    const answers = this.data.filter(({ id }) => !forgone.some((own) => `${id}_`.startsWith(own)));
    this.reports.submit([...answers, ...log, this.extraData], gamificationId);
  }
}

function warnOfAction(type: string | undefined): void {
  console.warn(`Action of type "${type}" is not implemented`);
}

/** By a tap on a link, because the page around the widget may have its own way to open links. */
function openLink(href: string): void {
  if (!isSafeAddress(href)) return console.warn('A widget wanted to open an empty or unsafe address');
  const link = createNode('a', '', { href, target: '_blank', rel: 'noopener' });
  document.body.append(link);
  link.click();
  link.remove();
}
