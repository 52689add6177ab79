import { Injectable } from '@angular/core';
import type { StyleState } from '../../core/store';
import { OrganisationRecordClient } from './organisation-record-client';

export interface StyleReply {
  data: { value: Partial<StyleState> | null };
}

/** The style of brands that keep it apart from the platform. */
@Injectable({ providedIn: 'root' })
export class StylesService extends OrganisationRecordClient<StyleReply> {
  protected override readonly path = 'style';
}
