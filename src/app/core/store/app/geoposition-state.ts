import type { GeoPosition } from '../../geolocation/geo-position';
import { action, defineState, on } from '../define-state';

export interface GeopositionState {
  geoPosition: GeoPosition | null;
}

export const GeopositionActions = {
  SetGeoposition: action('[Geoposition] Set geoposition', (item: GeoPosition | null) => ({ item })),
};

export const GeopositionState = defineState<GeopositionState>('GeopositionState', { geoPosition: null }, [
  on(GeopositionActions.SetGeoposition, (_, { item }) => ({ geoPosition: item })),
]);
