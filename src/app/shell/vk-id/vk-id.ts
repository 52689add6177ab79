import { registerPlugin } from '@capacitor/core';

export interface VkIdAuthOptions {
  clientId: string;
  /** Never to be logged. */
  clientSecret: string;
  state: string;
  codeChallenge: string;
  scope: string[];
}

export interface VkIdAuthResult {
  success: boolean;
  error?: string;
  data?: { code: string; state: string; deviceId: string; redirectURI: string | null };
}

/** The login of the VK ID app on the phone, offered by the native shell. */
export const VkId = registerPlugin<{ auth(options: VkIdAuthOptions): Promise<VkIdAuthResult> }>('VkID', {
  web: () => import('./vk-id-web').then((m) => new m.VkIDWeb()),
});
