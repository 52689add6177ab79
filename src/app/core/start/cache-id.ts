/** Ids of the memory cache of replies. */
export enum CacheId {
  MAIN_PAGE = 'mainPage',
  MAIN_PAGE_PROFILE = 'mainPageProfile',
  CATEGORY_LIST = 'categoryList',
  CITY_LIST = 'cityList',
  USER_STATUS_LIST = 'status',
  BUYER_INFO = 'buyerInfo',
  SALE_POINT_LIST = 'salePointList',
  SALE_POINT = 'salePoint',
  DELIVERY_ADDRESS = 'deliveryAddress',
  SELF_SALE_POINTS = 'selfSalePoints',
  PRODUCT_LIST = 'productList',
  CONTENT_ITEM = 'contentItem',
  ACQUIRING_CARDS = 'acquiringCards',
  PRODUCT_RECOMMENDATION = 'productRecommendation',
  PRODUCT_LIST_NO_AUTH = 'productListNoData',
}

/** They hold for the terms of the order only. */
const OF_MENUS: readonly string[] = [
  CacheId.CATEGORY_LIST,
  CacheId.PRODUCT_LIST,
  CacheId.PRODUCT_LIST_NO_AUTH,
  CacheId.PRODUCT_RECOMMENDATION,
];
export const isOfMenus = (cacheId: string): boolean => OF_MENUS.includes(cacheId);

/** The till changes them. */
const OF_TILL: readonly string[] = [
  CacheId.MAIN_PAGE,
  CacheId.MAIN_PAGE_PROFILE,
  CacheId.USER_STATUS_LIST,
  CacheId.BUYER_INFO,
];
export const isOfTill = (cacheId: string): boolean => OF_TILL.includes(cacheId);

const QUESTION = '?';

/** Under this a reply is kept. */
export const cacheKeyOf = (cacheId: string, question: unknown): string =>
  question === undefined ? cacheId : cacheId + QUESTION + JSON.stringify(question);

export const cacheIdOf = (key: string): string => key.split(QUESTION)[0];
