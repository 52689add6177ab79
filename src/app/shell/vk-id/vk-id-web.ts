import { WebPlugin } from '@capacitor/core';
import type { VkIdAuthResult } from './vk-id';

/** Stands in for the native plugin in a browser. The options hold a secret, so nothing is written to the console. */
export class VkIDWeb extends WebPlugin {
  async auth(): Promise<VkIdAuthResult> {
    return { success: true, data: { code: '', state: '', deviceId: '', redirectURI: null } };
  }
}
