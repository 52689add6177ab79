import { Injectable } from '@angular/core';
import type { StyleState } from '../../core/store';
import { OrganisationRecordClient } from './organisation-record-client';

export interface StyleReply {
  data: { value: Partial<StyleState> | null };
}

/** Loads the style of brands that keep it in the service for styles and texts, not on the platform. */
@Injectable({ providedIn: 'root' })
export class StylesService extends OrganisationRecordClient<StyleReply> {
  protected override readonly path = 'style';
}
