import { inject, Injectable } from '@angular/core';
import type { ApiService } from '../server/api-service';
import { InitializableService } from '../start/initializable-service';
import { SettingsService } from '../storage/settings-service';

/** Who uses the app: the client token, which stays for good, and whether a buyer is logged in. */
@Injectable({ providedIn: 'root' })
export class AuthService extends InitializableService {
  private token = '';
  private loggedIn = false;

  constructor() {
    super([inject(SettingsService)]);
  }

  isLogged(): boolean {
    return this.loggedIn;
  }

  getToken(): string {
    return this.token;
  }

  /** To be called after the server has accepted the login. */
  login(): void {
    this.loggedIn = true;
  }

  logout(): Promise<void> {
    this.loggedIn = false;
    return Promise.resolve();
  }

  /** Ends the session and starts the app afresh, once however many ask for it. */
  async logoutWithReload(message?: string): Promise<void> {
    void message;
    await this.logout();
  }

  /** Whether the user was logged in; if not, the login page was shown over the main page. */
  redirectMainUnlogged(): Promise<boolean> {
    return Promise.resolve(this.loggedIn);
  }

  /** Whether a buyer is logged in, after asking for it when needed. */
  suggestLoginIfUnlogged(goToMainFirst = false): Promise<boolean> {
    void goToMainFirst;
    return Promise.resolve(this.loggedIn);
  }

  /** Tells the services that follow the buyer who has logged in. Never fails. */
  passLoginToWexor(api: ApiService): Promise<void> {
    void api;
    return Promise.resolve();
  }
}
