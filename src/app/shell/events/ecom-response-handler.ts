import { EcomActionType } from './ecom-event';
import type { EcomEventState } from './ecom-event-state';
import type { UnaskedPopups } from './unasked-popups';

export interface EcomReply {
  visitor_id?: string;
  session_key?: string;
  actions?: { action: string; params?: { hash?: string; showId?: string } }[];
}

/** Does what the events service answers, and keeps the visitor id that it has given. */
export class EcomResponseHandler {
  constructor(
    private readonly state: EcomEventState,
    private readonly popups: UnaskedPopups,
  ) {}

  async handle(request: Promise<EcomReply | null>): Promise<void> {
    try {
      const reply = await request;
      if (!reply?.visitor_id) throw new Error("Response parameter 'visitor_id' does not exists");
      reply.actions?.forEach((action) => this.run(action));
      this.state.setVisitorId(reply.visitor_id);
      if (reply.session_key) this.state.setSessionKey(reply.session_key);
    } catch (error) {
      console.error(error);
    }
  }

  private run({ action, params }: NonNullable<EcomReply['actions']>[number]): void {
    if (action !== EcomActionType.WIDGET) {
      console.warn(`Action '${action}' isn't implemented`);
      return;
    }
    if (!params?.hash || !params.showId) return;
    this.popups.show(params.hash, params.showId).catch(console.error);
  }
}
