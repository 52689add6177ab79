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

const QUESTION = '?';

/** Under this a reply is kept: the same products have other prices at another time or place. */
export const cacheKeyOf = (cacheId: string, question: unknown): string =>
  question === undefined ? cacheId : cacheId + QUESTION + JSON.stringify(question);

export const cacheIdOf = (key: string): string => key.split(QUESTION)[0];
