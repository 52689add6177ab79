import { computed, DestroyRef, DOCUMENT, inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import { AlertService } from '../../core/alerts';
import { AuthService } from '../../core/identity';
import { NavService } from '../../core/navigation';
import { ApiHelperService, ApiService } from '../../core/server';
import { Latest } from '../../core/start';
import { VariablesStateService } from '../../core/texts';
import { WatchedWindowService, type Watcher } from '../../core/watched-window';
import { injectPageData } from '../../shell/page-data';
import { WaitingService } from '../waiting/waiting-service';
import {
  fbLiked,
  fbPosted,
  isPrivateLine,
  OD_POST_SCRIPT,
  odPosted,
  odToken,
  type Reading,
  vkCode,
} from './network-pages';
import type { SocialEarnBonusItemData } from './social-earn-bonus-item-resolver';

const BLOCKED_TEXT = 'Браузер не открыл страницу. Разрешите всплывающие окна и попробуйте ещё раз.';
/** On a phone the window of the step before needs that long to go. */
const OPENS_AFTER_MS = 500;

/** What the steps of one task do. It lives with the page, and so do the networks' tokens. */
@Injectable()
export class SocialTaskService {
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly auth = inject(AuthService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly document = inject(DOCUMENT);
  private readonly nav = inject(NavService);
  private readonly router = inject(Router);
  private readonly server = inject(ApiHelperService);
  private readonly texts = inject(VariablesStateService);
  private readonly waiting = inject(WaitingService);
  private readonly browser = inject(WatchedWindowService);
  private readonly opening = new Latest();

  readonly task = injectPageData<SocialEarnBonusItemData>().task;
  readonly vkToken = signal('');
  readonly odToken = signal('');
  readonly isClaiming = signal(false);
  readonly bonus = computed(() => {
    const { type, group_bonus, post_bonus } = this.task();
    return (type === 'group' ? group_bonus : post_bonus) ?? 0;
  });

  constructor() {
    this.destroyRef.onDestroy(() => {
      this.opening.drop();
      void this.browser.close();
    });
  }

  authVk(): Promise<void> {
    const watcher = this.until(vkCode, (code) =>
      this.api.socialVkGetToken({ code }).then(
        ({ token }) => this.vkToken.set(token ?? ''),
        (failure: unknown) => this.alerts.error(failure),
      ),
    );
    return this.setupBrowser(this.task().login_url, watcher);
  }

  authOd(): Promise<void> {
    const watcher = this.until(odToken, (token) => this.odToken.set(token));
    return this.setupBrowser(this.task().login_url, watcher);
  }

  openGroup(): Promise<void> {
    return this.setupBrowser(this.task().group_url);
  }

  checkGroupJoinVk(): Promise<void> {
    return this.claim((social_id) => this.api.socialVkGroupJoin({ social_id, token: this.vkToken() }));
  }

  checkGroupJoinOd(): Promise<void> {
    return this.claim((social_id) => this.api.socialOdGroupJoin({ social_id, token: this.odToken() }));
  }

  postVk(): Promise<void> {
    return this.claim((post_id) => this.api.socialVkPost({ post_id, token: this.vkToken() }));
  }

  postOd(): Promise<void> {
    const watcher = this.until(odPosted, () => this.checkOdPost());
    return this.setupBrowser(this.task().wall_post_url, { ...watcher, script: OD_POST_SCRIPT });
  }

  checkOdPost(): Promise<void> {
    return this.claim((post_id) => this.api.socialOdPost({ post_id, token: this.odToken() }));
  }

  openGroupFb(): Promise<void> {
    const approve = () => this.claim((social_id) => this.api.socialFbGroupJoinApprove({ social_id }));
    return this.setupBrowser(
      this.serverPage('social-facebook-group-join', 'social_id'),
      this.until(fbLiked, approve),
    );
  }

  postFb(): Promise<void> {
    const approve = () => this.claim((post_id) => this.api.socialFbPostApprove({ post_id }));
    return this.setupBrowser(
      this.serverPage('social-facebook-post', 'post_id'),
      this.until(fbPosted, approve),
    );
  }

  /** Closes the window at the first address that says something, and goes on unless that was a refusal. */
  private until<Value>(read: Reading<Value>, goOn: (value: Value) => unknown): Watcher {
    return {
      onAddress: (address) => {
        const value = read(address);
        if (value === undefined) return;
        void this.browser.close();
        if (value !== false) goOn(value);
      },
    };
  }

  /** These pages know the buyer by the client token in their address; there is none where others could read it. */
  private serverPage(page: string, idKey: string): string | undefined {
    const address = new URL(this.server.getApiUrl() + page, this.document.baseURI);
    address.searchParams.set('token', this.auth.getToken());
    address.searchParams.set(idKey, this.task().id);
    return isPrivateLine(address) ? address.href : undefined;
  }

  private async setupBrowser(address: string | undefined, watcher?: Watcher): Promise<void> {
    if (!address) return void this.alerts.error(new Error('The step has no address to open'));
    const isLatest = this.opening.begin();
    const tab = this.browser.openTab();
    if (tab === null) return void this.alerts.alert('', BLOCKED_TEXT);
    void this.browser.close();
    if (!tab) await this.waiting.during(new Promise((resolve) => setTimeout(resolve, OPENS_AFTER_MS)));
    if (isLatest()) await this.browser.open(address, watcher, tab);
    else tab?.close();
  }

  private async claim(request: (id: string) => Promise<unknown>): Promise<void> {
    if (this.isClaiming()) return;
    this.isClaiming.set(true);
    const page = this.router.url;
    try {
      await request(this.task().id);
      const bonus = String(this.bonus());
      void this.alerts.alert(
        this.texts.getVariable('socialEarnBonusPage.success.title'),
        this.texts.getVariable('socialEarnBonusPage.success.message').replace('{{bonus_amount}}', bonus),
      );
      if (page === this.router.url) await this.nav.socialEarnBonusList(); // else the guest has gone on
    } catch (failure) {
      void this.alerts.error(failure);
    }
    this.isClaiming.set(false);
  }
}
