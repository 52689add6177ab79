import { inject, Injectable } from '@angular/core';
import { DEPLOYMENT } from '../../../deployment/deployment';
import { ApiSettingsService } from '../environment/api-settings-service';
import { HttpFailure, type HttpHandler, type HttpInterceptor, type HttpRequest } from './http-exchange';

/**
 * Calls that add or spend something. After an error of 500 or more the server may have done its work all the same, and
 * a second order, present or booking would be real. So these are sent again only after a 404.
 */
const ONLY_AFTER_404 = [
  'shop-place-order',
  'shop-edit-order',
  'sign-up',
  'shop-shipping-address-add',
  'send-brand-rating-with-image',
  'call-waiter',
  'card-activate',
  'mobile-trigger',
  'present-bonus',
  'activate-promocode',
  'social-vkontakte-post',
  'social-vkontakte-group-join',
  'social-odnoklassniki-post',
  'social-odnoklassniki-group-join',
  'social-facebook-post-approve',
  'social-facebook-group-join-approve',
] as const;
export type AddsOrSpends = (typeof ONLY_AFTER_404)[number];

/** When a call has failed at the API proxy, sends it once more, directly to the API's host. */
@Injectable({ providedIn: 'root' })
export class ProxyFallbackInterceptor implements HttpInterceptor {
  private readonly settings = inject(ApiSettingsService);

  async intercept(request: HttpRequest, next: HttpHandler): Promise<unknown> {
    try {
      return await next(request);
    } catch (failure) {
      const url = this.getDirectUrl(request.url);
      if (!url || !(failure instanceof HttpFailure) || !isWorthRetrying(failure.status, url)) throw failure;
      return next({ ...request, url });
    }
  }

  private getDirectUrl(url: string): string | undefined {
    const { proxyPath, apiHost, stageApiHost } = DEPLOYMENT;
    const proxyHost = this.settings.getUrl().split('://')[1]?.split(proxyPath)[0];
    if (!proxyHost || !url.includes(proxyPath)) return undefined;
    return url
      .replace(proxyPath, '')
      .replace(proxyHost, proxyHost.includes('stage') ? stageApiHost : apiHost);
  }
}

function isWorthRetrying(status: number, url: string): boolean {
  return (
    status === 404 || (status >= 500 && !ONLY_AFTER_404.some((endpoint) => url.endsWith(`/${endpoint}`)))
  );
}
