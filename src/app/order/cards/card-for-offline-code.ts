import { inject } from '@angular/core';
import { ApiService } from '../../core/server';
import { ShopSettingsStore } from '../settings/shop-settings-store';

/** Without a list the code is one that identifies the buyer and charges no card. */
export async function cardForOfflineCode(): Promise<string | undefined> {
  const api = inject(ApiService);
  const acquiring_id = inject(ShopSettingsStore).acquiring_id || null;
  try {
    const { data } = await api.loadAcquiringCard({ acquiring_id }, true); // a stored list may hold a deleted card
    return data?.[0]?.id;
  } catch (error) {
    console.warn(error);
    return undefined;
  }
}
