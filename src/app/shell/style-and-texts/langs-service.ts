import { Injectable } from '@angular/core';
import type { Variables } from '../../core/texts';
import { OrganisationRecordClient } from './organisation-record-client';

export interface LangReply {
  data: { data: Variables };
}

/** Loads the texts of brands that keep them in the service for styles and texts, not on the platform. */
@Injectable({ providedIn: 'root' })
export class LangsService extends OrganisationRecordClient<LangReply> {
  protected override readonly path = 'lang';
}
