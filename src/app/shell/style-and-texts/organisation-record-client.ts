import { inject } from '@angular/core';
import { DEPLOYMENT } from '../../../deployment/deployment';
import { HttpService } from '../../core/server';

/**
 * Reads one record of an organisation from the service for styles and texts. That service does not accept the
 * platform's headers.
 */
export abstract class OrganisationRecordClient<Reply> {
  private readonly http = inject(HttpService);

  protected abstract readonly path: string;

  async findOne(organizationId: string): Promise<Reply> {
    if (!organizationId)
      throw new Error('Required parameter organizationId was missing when calling findOne.');
    return this.http.get({
      url: `${DEPLOYMENT.publicApiUrl}/${this.path}?organizationId=${encodeURIComponent(organizationId)}`,
      headers: { Accept: 'application/json' },
    });
  }
}
