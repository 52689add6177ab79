import { inject, Injectable } from '@angular/core';
import { DEPLOYMENT } from '../../../deployment/deployment';
import { GlobalWindow } from '../platform/global-window';
import { PlatformService } from '../platform/platform-service';
import { StorageService } from '../storage/storage-service';
import { ENVIRONMENT_KEY_PREFIX } from './preview-context-service';
import { isTrustedAddress } from './trusted-address';
import { nameAndValue, UrlParseService } from './url-parse-service';

/** Scheme, host (with a path behind it) and port: of the address in use, and of the default one. */
const PARTS = ['p', 'defp', 'h', 'defh', 'port', 'defport'] as const;
type Part = (typeof PARTS)[number];

const host = DEPLOYMENT.proxyHost + DEPLOYMENT.proxyPath;
/** The build's own values. */
const AppEnvironment: Partial<Record<Part, string>> = { p: 'https', h: host, defp: 'https', defh: host };

/** Which values are taken from a link. The port is written right behind the host, so it may be digits only. */
const isAllowed: Record<Part, (value: string) => boolean> = {
  p: isScheme,
  defp: isScheme,
  h: isTrustedHost,
  defh: isTrustedHost,
  port: isPort,
  defport: isPort,
};

/** The address of the platform's server. */
@Injectable({ providedIn: 'root' })
export class ApiSettingsService {
  private readonly page = inject(GlobalWindow);
  private readonly pageAddress = inject(UrlParseService);
  private readonly platform = inject(PlatformService);
  private readonly storage = inject(StorageService);
  private readonly parts: Partial<Record<Part, string>> = {};

  /**
   * Takes each part from the page's query, else from the build, else from an earlier run. The public page takes the
   * build's values only: anybody can send a link to it, and what came with a link stays on the device.
   */
  async prepareApiSettings(): Promise<void> {
    if (this.page.WEB_MO) return void Object.assign(this.parts, AppEnvironment);
    const query = new Map(this.pageAddress.getParamsList().map(nameAndValue));
    for (const part of PARTS) {
      const key = `${ENVIRONMENT_KEY_PREFIX}${part}` as const;
      const asked = decode(query.get(part));
      const value = isAllowed[part](asked) ? asked : AppEnvironment[part];
      if (value) {
        this.parts[part] = value;
        await this.storage.set(key, value);
      } else {
        const saved = String((await this.storage.get(key)).value ?? '');
        if (isAllowed[part](saved)) this.parts[part] = saved;
      }
    }
  }

  /** The address before every endpoint's name. */
  getUrl(): string {
    const { p, h, port } = this.parts;
    const usesPage = this.platform.isFromLocalWeb || this.page.LIVERELOAD;
    return usesPage ? (this.page.API_URL ?? '') : join(p, h, port);
  }

  getDefaultUrl(): string {
    const { defp, defh, defport } = this.parts;
    return this.platform.isFromLocalWeb ? (this.page.DEFAULT_API_URL ?? '') : join(defp, defh, defport);
  }
}

function join(scheme = '', hostAndPath = '', port = ''): string {
  const [, name, path] = /^([^/]*)(.*)$/.exec(hostAndPath)!;
  return `${scheme}://${name}${port && `:${port}`}${path}/`;
}

function isScheme(value: string): boolean {
  return value === 'http' || value === 'https';
}

function isTrustedHost(value: string): boolean {
  return /^[\w.-]+(\/[\w./-]*)?$/.test(value) && isTrustedAddress(`https://${value}`);
}

function isPort(value: string): boolean {
  return /^\d{1,5}$/.test(value);
}

function decode(value = ''): string {
  try {
    return decodeURIComponent(value);
  } catch {
    return '';
  }
}
