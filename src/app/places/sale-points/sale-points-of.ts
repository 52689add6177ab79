import type { SalePointListRequest } from '../../core/server';

/** The request for the sale points of a city and a brand; what is not chosen is not sent. */
export function salePointsOf(cityId?: string | null, brandId?: string | null): SalePointListRequest {
  return { ...(cityId && { city_id: cityId }), ...(brandId && { brand_id: brandId }) };
}
