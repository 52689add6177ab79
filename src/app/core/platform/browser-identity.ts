export interface BrowserIdentity {
  name: string;
  version: string;
}

/** Name and major version of the browser, as far as its user-agent text tells. */
export function readBrowserIdentity(navigator: Navigator): BrowserIdentity {
  const agent = navigator.userAgent;
  const [, word, digits] =
    /(opera|chrome|safari|firefox|msie|trident(?=\/))\/?\s*(\d+)/i.exec(agent) ?? ([] as string[]);

  if (word?.toLowerCase() === 'trident') {
    return { name: 'IE', version: /\brv[ :]+(\d+)/.exec(agent)?.[1] ?? '' };
  }
  if (word === 'Chrome') {
    const relative = /\b(OPR|Edge)\/(\d+)/.exec(agent);
    if (relative) return { name: relative[1] === 'OPR' ? 'Opera' : 'Edge', version: relative[2] };
  }
  const found = word
    ? { name: word, version: digits }
    : { name: navigator.appName, version: navigator.appVersion };
  return { ...found, version: /version\/(\d+)/i.exec(agent)?.[1] ?? found.version };
}
