import { type DestroyRef, inject, Injectable } from '@angular/core';
import { ApiService, type ContentItem } from '../../core/server';
import { BaseStateService, CacheId } from '../../core/start';
import { VariablesStateService } from '../../core/texts';

interface ContentShowState {
  loading: boolean;
  triggerLoading: boolean;
  data: ContentItem | null;
}

/** The item of one content sheet. What has been loaded stays in the memory cache for the next sheet. */
@Injectable()
export class ContentShowStateService extends BaseStateService<ContentShowState> {
  private readonly api = inject(ApiService);
  private readonly texts = inject(VariablesStateService);

  constructor() {
    super({ loading: false, triggerLoading: false, data: null });
  }

  async fetchContentItem(itemId: string, destroyRef: DestroyRef): Promise<void> {
    await this.runObservable({
      question: itemId,
      source$: (question) => this.api.contentItem(question),
      next: ({ item }) => this.updateState('data', item ?? null),
      cacheId: CacheId.CONTENT_ITEM,
      destroyRef,
    }).catch((error: unknown) => this.showError(error));
  }

  /** Whether the server has run the script; if not, the guest is told. */
  async sendButtonActionTrigger(scriptId: string, destroyRef: DestroyRef): Promise<boolean> {
    try {
      const source$ = () => this.api.mobileTrigger(scriptId);
      await this.runObservable({ source$, loadingStateKey: 'triggerLoading', destroyRef });
      return true;
    } catch {
      void this.showAlert({ header: '', message: this.texts.getVariable('global.baseErrorText') });
      return false;
    }
  }

  resetCache(): void {
    this.cacheStateService.deleteCache(CacheId.CONTENT_ITEM);
  }
}
