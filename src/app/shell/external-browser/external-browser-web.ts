import { WebPlugin } from '@capacitor/core';
import type { ExternalBrowserOptions, ExternalBrowserPlugin } from './external-browser';

export class ExternalBrowserWeb extends WebPlugin implements ExternalBrowserPlugin {
  async open(options: ExternalBrowserOptions): Promise<ExternalBrowserOptions> {
    console.log('ECHO', options);
    return options;
  }
}
