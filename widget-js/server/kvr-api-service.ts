import { KVR_API } from '../deployment';
import { postJson } from './request-json';

const KVR_WIDGET_LEAD_UNAUTHORIZED = 'widget-lead-unauthorized';

export interface NewUser {
  /** digits only */
  phone?: string;
  buyer_group_id?: string;
  sale_point_id?: string;
  name?: string;
  /** year-month-day */
  birth_date?: string;
  organization_id?: string;
}

/** Signs visitors up with the loyalty platform. */
export class KvrApiService {
  /** Never rejects: whatever goes wrong is no success. */
  async registerNewUser(body: NewUser): Promise<{ success: boolean; already_registered: boolean }> {
    const reply = await postJson(KVR_API + KVR_WIDGET_LEAD_UNAUTHORIZED, 'application/json', body).catch(
      () => undefined,
    );
    const success = reply?.success === true;
    return { success, already_registered: success && !!reply?.already_registered };
  }
}
