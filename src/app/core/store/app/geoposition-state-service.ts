import { Injectable } from '@angular/core';
import type { GeoPosition } from '../../geolocation/geo-position';
import { StateFacade } from '../state-facade';
import { GeopositionActions, GeopositionState } from './geoposition-state';

@Injectable({ providedIn: 'root' })
export class GeopositionStateService extends StateFacade<GeopositionState> {
  constructor() {
    super(GeopositionState);
  }

  setGeoPosition(position: GeoPosition | null): void {
    void this.dispatch(new GeopositionActions.SetGeoposition(position));
  }
}
