import { DOCUMENT } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { concatMap, delay, filter, first, map, Subject, tap, timer } from 'rxjs';
import { CodeLoader } from '../../core/areas';
import { GlobalWindow, loadScript } from '../../core/platform';
import { FIRST_SCREEN } from '../start/first-screen';
import { ecomPageObject, type WidgetRuntime } from './ecom-page-object';

const EMBED_PAUSE_MS = 1000;

/** The app's only way to the marketing widget runtime, a second script of the page. */
@Injectable({ providedIn: 'root' })
export class WidgetService {
  private readonly document = inject(DOCUMENT);
  private readonly window = inject(GlobalWindow);
  private readonly firstScreen = inject(FIRST_SCREEN);
  private readonly code = inject(CodeLoader);

  /** Requests to draw a widget inside an element. When the runtime is there, one is served every second. */
  readonly callEmbed = new Subject<[hash: string, containerId: string]>();

  private loading?: Promise<void>;

  constructor() {
    this.callEmbed
      .pipe(
        map(([hash, containerId]) => ({
          hash,
          containerId,
          container: this.document.getElementById(containerId),
        })),
        concatMap(({ hash, containerId, container }) =>
          timer(0, EMBED_PAUSE_MS).pipe(
            first(() => !!ecomPageObject(this.window).widget),
            // the page with the element may be gone, and another one have its id
            filter(() => container?.isConnected !== false),
            tap(() => this.tryEmbed(hash, containerId)),
            delay(EMBED_PAUSE_MS),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  async loadBundle(): Promise<void> {
    await this.firstScreen;
    const styles = this.document.createElement('link');
    styles.rel = 'stylesheet';
    styles.href = 'widget-js/assets/styles/widgetBundle.css';
    this.document.body.append(styles);
    await this.code.loadInTime(() => this.loadRuntime());
  }

  /**
   * Fails when the runtime does not come: a widget that opened later by itself would lie over something else. So would
   * one whose settings come late, unless it `isWanted` then.
   */
  async show(
    hash: string,
    showId: string | null = null,
    gamePage?: Record<string, unknown>,
    isWanted?: () => boolean,
  ): Promise<void> {
    await this.loadRuntime();
    this.runtime.show(hash, showId, gamePage, undefined, isWanted);
  }

  close(hash: string, showId: string | null = null): void {
    this.runtime.close(hash, showId);
  }

  closeAll(): void {
    this.runtime.closeAll();
  }

  preview(hash: string, elementProperties?: Record<string, unknown>): void {
    this.runtime.preview(hash, elementProperties);
  }

  manualPreview(widget: Record<string, unknown>, elementProperties?: Record<string, unknown>): void {
    this.runtime.manualPreview(widget, elementProperties);
  }

  getPreviewImage(widget: Record<string, unknown>): void {
    this.runtime.getPreviewImage(widget);
  }

  embed(hash: string, containerId: string, elementProperties?: Record<string, unknown>): void {
    this.runtime.embed(hash, containerId, elementProperties);
  }

  /** The runtime comes after the first screen, which needs none of it. */
  private async loadRuntime(): Promise<void> {
    await this.firstScreen;
    if (ecomPageObject(this.window).widget) return;
    this.loading ??= loadScript(this.window, 'widget-js/bundle.js').finally(() => (this.loading = undefined));
    await this.loading;
  }

  private get runtime(): WidgetRuntime {
    const { widget } = ecomPageObject(this.window);
    if (!widget) throw new Error('The widget runtime has not been loaded');
    return widget;
  }

  private tryEmbed(hash: string, containerId: string): void {
    try {
      this.embed(hash, containerId);
    } catch (error) {
      console.error(error); // the next requests still get their turn
    }
  }
}
