import type { EcomEvent } from './ecom-event';
import { formatDateWithTZ } from './format-date-with-tz';

const APP_NAME = 'Мобильное приложение';
/** Whoever has these parameters of the address can log in with them, so no event may contain them. */
const SECRET_PARAMETERS = ['t', 'code'];

/** What every event says beside its own fields: who, where and on what screen. */
export class EcomEventState {
  private siteKey = '';
  private externalId = '';
  private visitorId?: string;
  private sessionKey: string | null = null;
  private route = '/';
  private title = '';
  private readonly device: VisitorDevice;

  constructor(
    private readonly page: Window,
    private readonly organizationId: () => string,
  ) {
    this.device = measureDevice(page);
  }

  init(siteKey: string, externalId: string): void {
    this.siteKey = siteKey;
    this.externalId = externalId;
  }

  setVisitorId(id: string): void {
    this.visitorId = id;
  }

  setSessionKey(key: string): void {
    this.sessionKey = key;
  }

  getSessionKey(): string | null {
    return this.sessionKey;
  }

  setRoute(route: string): void {
    this.route = route;
  }

  setTitle(title: string): void {
    this.title = title;
  }

  /** The key order is part of the protocol. */
  getEvent(name: string, postfix?: string): EcomEvent {
    return {
      ecom_event_name: name,
      ecom_site_key: this.siteKey,
      // left out when unknown: this record may be laid over a later one that has the id
      ...(this.visitorId && { ecom_visitor_id: this.visitorId }),
      ecom_external_id: this.externalId,
      ecom_session_key: this.sessionKey,
      ecom_visit_url: this.getVisitUrl() + (postfix ? `/${postfix}` : ''),
      ecom_page_title: this.title,
      ecom_referrer: '',
      ecom_app_name: APP_NAME,
      ecom_visitor_date_time: formatDateWithTZ(new Date()),
      ...this.device,
    };
  }

  private getVisitUrl(): string {
    const { protocol, href } = this.page.location;
    if (!protocol.includes('http')) return withoutSecrets(this.route);
    const address = new URL(href);
    SECRET_PARAMETERS.forEach((name) => address.searchParams.delete(name));
    address.searchParams.set('o', this.organizationId());
    address.hash = withoutSecrets(address.hash);
    return address.href;
  }
}

function withoutSecrets(route: string): string {
  const [path, query] = route.split('?');
  const parameters = new URLSearchParams(query);
  if (!SECRET_PARAMETERS.some((name) => parameters.has(name))) return route;
  SECRET_PARAMETERS.forEach((name) => parameters.delete(name));
  const rest = parameters.toString();
  return rest ? `${path}?${rest}` : path;
}

type VisitorDevice = ReturnType<typeof measureDevice>;

function measureDevice(page: Window) {
  const { navigator, screen, document } = page;
  const { documentElement: root, body } = document;
  return {
    ecom_visitor_user_agent: navigator.userAgent,
    ecom_visitor_language: navigator.language,
    ecom_visitor_languages: navigator.languages ?? [navigator.language],
    ecom_visitor_window_inner_width: page.innerWidth || root.clientWidth || body.clientWidth,
    ecom_visitor_window_inner_height: page.innerHeight || root.clientHeight || body.clientHeight,
    ecom_visitor_window_outer_width: page.outerWidth,
    ecom_visitor_window_outer_height: page.outerHeight,
    ecom_visitor_screen_width: screen.width,
    ecom_visitor_screen_height: screen.height,
    ecom_visitor_screen_available_width: screen.availWidth,
    ecom_visitor_screen_available_height: screen.availHeight,
    ecom_visitor_scroll_width: root.scrollWidth,
    ecom_visitor_scroll_height: root.scrollHeight,
  };
}
