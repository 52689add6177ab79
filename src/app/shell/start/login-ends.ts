import type { ModalCtrlService } from '../../core/modals';

const NEXT_LOOK_MS = 300;

/**
 * Ends when no login is open. For sheets that open by themselves: they must not cover a number or a code that the guest
 * is typing.
 */
export async function loginEnds(modals: ModalCtrlService): Promise<void> {
  while (modals.getOpenModals().some((name) => name === 'LoginPage' || name === 'LoginConfirmPage'))
    await new Promise((resolve) => setTimeout(resolve, NEXT_LOOK_MS));
}
