import { registerPlugin } from '@capacitor/core';

export type MetricaId = string | number;

interface MetricaProduct {
  id: MetricaId;
  productName: string;
}

export interface MetricaPurchase extends MetricaProduct {
  orderId: MetricaId;
}

/** The analytics SDK, as the native shell offers it. */
export interface AppMetricaPlugin {
  activate(options: { apiKey: string; sessionTimeout: number }): Promise<void>;
  reportEvent(event: { name: string; value?: unknown }): Promise<void>;
  openProductCard(product: MetricaProduct): Promise<void>;
  addCartItem(product: MetricaProduct): Promise<void>;
  removeCartItem(product: MetricaProduct): Promise<void>;
  buyItems(purchase: { productsData: MetricaPurchase[] }): Promise<void>;
}

export const AppMetrica = registerPlugin<AppMetricaPlugin>('AppMetrica', {
  web: () => import('./app-metrica-web').then((m) => new m.AppMetricaWeb()),
});
