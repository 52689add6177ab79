import { inject, Injectable, type DestroyRef } from '@angular/core';
import { AlertService } from '../alerts/alert-service';
import { formatDate } from '../dates/format-date';
import { readServerDate } from '../dates/iso-date';
import { ImageService } from '../images/image-service';
import type { IntervalPeriod } from '../order-records/interval-period';
import { PlatformService } from '../platform/platform-service';
import type { CatalogueRequest, ProductFeature, ServerProduct } from '../server/records';
import { StyleStateService } from '../store/app/style-state-service';
import { cutText } from '../texts/cut-text';
import { VariablesStateService } from '../texts/variables-state-service';
import { getDefaultFeature, prepareModifiers, productsOf, toProductEntry } from './normalise-product';
import type { NormalisedModifiers, ProductEntry, ProductListNoAuth } from './product';
import { ProductInfoStateService } from './product-info-state-service';

/** One line of a purchase or an order, as far as its price text needs it. */
export interface PricedLine {
  unit_type?: string | null;
  quantity?: number | string | null;
  price?: number | string | null;
  amount?: number | string | null;
}

const MINUTE_MS = 60_000;

/** Small operations on products, dates and texts that many screens share. */
@Injectable({ providedIn: 'root' })
export class LibraryFunctionService {
  private readonly texts = inject(VariablesStateService);
  private readonly alerts = inject(AlertService);
  private readonly images = inject(ImageService);
  private readonly platform = inject(PlatformService);
  private readonly style = inject(StyleStateService);
  private readonly productInfo = inject(ProductInfoStateService);

  // ── Products ──

  getProduct(product: ServerProduct): ProductEntry {
    return toProductEntry(product);
  }

  prepareModifiers(modifiers: Parameters<typeof prepareModifiers>[0]): NormalisedModifiers {
    return prepareModifiers(modifiers);
  }

  getDefaultFeature(product: Pick<ServerProduct, 'features'>): ProductFeature {
    return getDefaultFeature(product);
  }

  checkModifiers(entry: { product?: { modifiers?: object | null } }): boolean {
    return Object.keys(entry.product?.modifiers ?? {}).length > 0;
  }

  checkKit(entry: { product?: { kit?: { groups?: unknown[] } | null } }): boolean {
    return !!entry.product?.kit?.groups?.length;
  }

  /**
   * The product list, for which nobody has to be logged in. When it can't be loaded, this fails, and the guest is told
   * unless it `isQuiet`.
   */
  async getProductsForSliderNoAuth(
    params: CatalogueRequest | undefined,
    destroyRef: DestroyRef,
    isQuiet = false,
  ): Promise<ProductListNoAuth | null> {
    await this.productInfo.fetchProductListNoAuth(params ?? {}, destroyRef, isQuiet);
    return this.productInfo.productListNoAuth;
  }

  /**
   * Finds a product that may not be in the loaded catalogue, with its pictures sized for the screen. Null when the load
   * has failed: the guest has been told, and nobody knows whether the menu has the product.
   */
  async getProductFromProductId(
    destroyRef: DestroyRef,
    productId: string,
    showCaseId = '',
  ): Promise<ServerProduct | null | undefined> {
    try {
      const params = showCaseId ? { product_showcase_id: showCaseId } : {};
      const menu = await this.getProductsForSliderNoAuth(params, destroyRef);
      const found = productsOf(menu).find(({ id }) => id === productId);
      return found && this.withScreenWidePictures(structuredClone(found));
    } catch (error) {
      console.error(error);
      return null;
    }
  }

  // ── Dates ──

  equallyDays(a: Date, b: Date): boolean {
    return a.toDateString() === b.toDateString();
  }

  /** To the minute. */
  equallyTime(a: Date, b: Date): boolean {
    return Math.floor(a.getTime() / MINUTE_MS) === Math.floor(b.getTime() / MINUTE_MS);
  }

  /** Year, month and day as the device's clock has them. */
  convertBirthDate(date: Date | string): string {
    return dateText(date, 'yyyy-MM-dd');
  }

  getIntervalString({
    start_period,
    end_period,
  }: Pick<IntervalPeriod, 'start_period' | 'end_period'>): string {
    const [from, to] = [
      this.texts.getVariable('helper.periodFrom'),
      this.texts.getVariable('helper.periodTo'),
    ];
    return `${from} ${dateText(start_period, 'HH:mm')} ${to} ${dateText(end_period, 'HH:mm')}`;
  }

  // ── Texts ──

  async alertIfSalePointNotInPeriod(
    deliveryText: string | undefined,
    takeAwayText: string | undefined,
    isDelivery: boolean,
  ): Promise<void> {
    const text = isDelivery
      ? deliveryText || this.texts.getVariable('helper.deliveryNotWorking')
      : takeAwayText || this.texts.getVariable('helper.takeAwayNotWorking');
    await this.alerts.alert('', text);
  }

  /** The unit in which the condition for a loyalty level is counted. */
  getCorrectGroupWord(condition: number | string): string {
    return this.texts.getVariable(`statusGroupWord.${condition}`);
  }

  cutText(text: string | null | undefined, limit: number): string {
    return cutText(text, limit);
  }

  /** With two decimals; empty for what is no number. */
  cutItemParams(value: number | string | null | undefined): string {
    const number = Number.parseFloat(String(value));
    return Number.isNaN(number) ? '' : number.toFixed(2);
  }

  /** "2 x 100 ₽", less what the server has not sent. */
  getCorrectWeightOrPiece({ unit_type, quantity, price, amount }: PricedLine): string {
    const sign = this.texts.getVariable('global.currencySign');
    const money = (value?: number | string | null) => ((value ?? '') === '' ? '' : `${value} ${sign}`);
    if (unit_type && unit_type !== 'piece' && unit_type !== 'weight') {
      return money(this.cutItemParams(amount));
    }
    const count = unit_type === 'piece' ? String(quantity ?? '') : this.cutItemParams(quantity);
    const isOne = unit_type === 'piece' && count === '1';
    const cost = money(price);
    return cost && count && !isOne ? `${count} x ${cost}` : cost;
  }

  getCorrectCardName(name: string): string {
    return name.toLowerCase();
  }

  /** A longer text stays a text, cut to the limit; a shorter one becomes its number. */
  cutInputValue(text: string, limit: number): string | number {
    if (text === '') return '';
    return text.length > limit ? text.slice(0, limit) : Number(text);
  }

  // ── Pictures ──

  /** The size at which a picture fits a square of `maximum`. */
  getCorrectgabarites(width: number, height: number, maximum = 100): { width: number; height: number } {
    const longest = Math.max(width, height);
    if (longest <= maximum) return { width, height };
    return { width: (width * maximum) / longest, height: (height * maximum) / longest };
  }

  private withScreenWidePictures(product: ServerProduct): ServerProduct {
    const { width } = this.platform;
    const height = Math.round(width / this.style.getContentImageRateProduct());
    product.images_url = product.images_url?.map(
      (url) => this.images.resizeCover({ width, height, url, coefficient: 2 }) ?? '',
    );
    return product;
  }
}

function dateText(moment: IntervalPeriod['start_period'], pattern: string): string {
  const date = readServerDate(moment);
  return date ? formatDate(date, pattern) : '';
}
