import { TestBed } from '@angular/core/testing';
import { PlatformService } from '../../core/platform';
import { VariablesStateService } from '../../core/texts';
import { AppStartService } from '../start/app-start-service';
import { MetricaService } from './metrica-service';

describe('analytics', () => {
  let sent: unknown[][];

  /** In a browser the SDK's stand-in writes each call to the console. */
  async function report({
    key = ' key ',
    start = async () => undefined,
    platform = {},
  }: {
    key?: string;
    start?: () => Promise<void>;
    platform?: Partial<PlatformService>;
  }) {
    TestBed.configureTestingModule({
      providers: [
        { provide: PlatformService, useValue: { ready: async () => undefined, version: '', ...platform } },
        { provide: AppStartService, useValue: { ready: start } },
      ],
    });
    TestBed.inject(VariablesStateService).setVariables(key ? { 'appmetrica.key': key } : {});
    const metrica = TestBed.inject(MetricaService);
    await Promise.all([
      metrica.event(metrica.map.start),
      metrica.event(''),
      metrica.buyItems([{ id: '7', productName: 'Кофе', orderId: '1' }]),
    ]);
    await vi.waitFor(() => expect(sent.at(-1)?.[0]).toBe('buyItem plug'));
    return sent.map(([operation]) => operation);
  }

  beforeEach(() => {
    sent = [];
    vi.spyOn(console, 'log').mockImplementation((...args) => void sent.push(args));
    vi.spyOn(console, 'warn').mockReturnValue();
  });
  afterEach(() => vi.restoreAllMocks());

  it('activates the SDK before it reports what was kept until then', async () => {
    await report({});
    expect(sent).toEqual([
      ['activate plug', { apiKey: 'key', sessionTimeout: 10 }],
      ['reportEvent plug', { name: 'Запуск', value: undefined }],
      ['reportEvent plug', { name: 'Неизвестное событие', value: undefined }],
      ['buyItem plug', { productsData: [{ id: '7', productName: 'Кофе', orderId: '1' }] }],
    ]);
  });

  it.each([
    ['the start has failed', { start: () => Promise.reject(new Error('no settings')) }],
    ['the server gives no key', { key: '' }],
    ['the phone has Android 9', { platform: { isAndroid: true, version: '9' } }],
  ])('settles without the SDK when %s, and still hands over purchases', async (_, options) => {
    expect(await report(options)).toEqual(['buyItem plug']);
  });

  it('activates the SDK on Android 10', async () => {
    expect(await report({ platform: { isAndroid: true, version: '10' } })).toContain('activate plug');
  });
});
