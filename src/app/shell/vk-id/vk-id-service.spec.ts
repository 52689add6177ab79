import { TestBed } from '@angular/core/testing';
import { GlobalWindow, PlatformService } from '../../core/platform';
import { ApiService } from '../../core/server';
import { VkIdService } from './vk-id-service';

const RETURNED = 'type=code_v2&code=c&state=s&device_id=d';

describe('login with a VK ID account', () => {
  const replace = vi.fn();

  function create({ isNative = false, isEnabled = true, search = '', hash = '', globals = {} }) {
    const page = {
      location: { origin: 'https://cafe.ru', pathname: '/app/', search, hash, replace },
      ...globals,
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: GlobalWindow, useValue: page },
        { provide: PlatformService, useValue: { isNativePlatform: () => isNative } },
        {
          provide: ApiService,
          useValue: { getLoginSettings: async () => ({ login_vk_enabled: isEnabled }) },
        },
      ],
    });
    return { service: TestBed.inject(VkIdService), page: page as { VK_ID_CLIENT_ID?: string } };
  }

  beforeEach(() => {
    replace.mockReset();
    vi.spyOn(console, 'error').mockReturnValue();
  });
  afterEach(() => vi.restoreAllMocks());

  const both = { VK_ID_CLIENT_ID: '5', VK_ID_CLIENT_SECRET: 'secret' };
  it.each([
    ['in a browser with an id', { globals: { VK_ID_CLIENT_ID: '5' } }, true],
    ['in a browser without an id', {}, false],
    ['on a phone with id and secret', { isNative: true, globals: both }, true],
    ['on a phone without the secret', { isNative: true, globals: { VK_ID_CLIENT_ID: '5' } }, false],
    ['when the server has it switched off', { isEnabled: false, globals: both }, false],
  ])('is offered %s: %#', async (_, options, isValid) => {
    expect(await create(options).service.getIsVkSettingsValid()).toBe(isValid);
  });

  it('moves what VK ID returned from the query of the page into the route, and reads it there', () => {
    create({ search: `?o=5&${RETURNED}` }).service.checkSearchParams();
    expect(replace).toHaveBeenCalledWith(`https://cafe.ru/app/?o=5#/?${RETURNED}`);

    TestBed.resetTestingModule();
    expect(create({ hash: `#/main?${RETURNED}` }).service.getPayload()).toEqual({
      type: 'code_v2',
      code: 'c',
      state: 's',
      device_id: 'd',
    });
  });

  it('takes an incomplete return for none', () => {
    const query = '?type=code_v2&code=c&state=s';
    const { service } = create({ search: query, hash: `#/${query}` });
    service.checkSearchParams();
    expect(replace).not.toHaveBeenCalled();
    expect(service.getPayload()).toBeNull();
  });

  it.each([
    ['takes', {}, '7'],
    ['ignores, on a page that fixes its application,', { WEB_MO: true }, '5'],
  ])('%s another application id of the page address', (_, globals, expected) => {
    const { service, page } = create({
      search: '?vkIdClientId=7',
      globals: { VK_ID_CLIENT_ID: '5', ...globals },
    });
    service.setQueryParams();
    expect(page.VK_ID_CLIENT_ID).toBe(expected);
  });
});
