import { readBrowserIdentity } from './browser-identity';

describe('the browser, by its user-agent text', () => {
  const chrome = 'Mozilla/5.0 (Linux; Android 14) AppleWebKit/537.36 (KHTML, like Gecko)';

  it.each([
    [`${chrome} Chrome/120.0.0.0 Mobile Safari/537.36`, 'Chrome', '120'],
    [`${chrome} Version/4.0 Chrome/120.0.0.0 Mobile Safari/537.36`, 'Chrome', '4'],
    [`${chrome} Chrome/64.0 Safari/537.36 Edge/18.17763`, 'Edge', '18'],
    [`${chrome} Chrome/120.0 Safari/537.36 OPR/106.0`, 'Opera', '106'],
    ['Mozilla/5.0 (iPhone) AppleWebKit/605.1.15 Version/17.2 Mobile/15E148 Safari/604.1', 'Safari', '17'],
    ['Mozilla/5.0 (Windows NT 10.0; Trident/7.0; rv:11.0) like Gecko', 'IE', '11'],
    ['Mozilla/5.0 (X11; rv:121.0) Gecko/20100101 Firefox/121.0', 'Firefox', '121'],
    ['Crawler', 'Netscape', '5.0'],
  ])('%s', (userAgent, name, version) => {
    const navigator = { userAgent, appName: 'Netscape', appVersion: '5.0' } as Navigator;
    expect(readBrowserIdentity(navigator)).toEqual({ name, version });
  });
});
