import { vq } from '#core/root';
import { decode } from '#core/values/encoding';

const actionKey = 'actionToBePerformed';
const resultKey = 'actionResult';

/** Deletes an action that has not run yet. */
export function dropPendingAction(): void {
  localStorage.removeItem(actionKey);
  localStorage.removeItem(resultKey);
}

/**
 * Runs the action that the user has chosen on a notification before signing on. It waits until the
 * screens can run it.
 */
export function performPendingAction(): void {
  const action = localStorage.getItem(actionKey);
  const { push } = vq;
  if (!action || !push || !('actionPerformAfterLogin' in push)) return;
  const result = readResult();
  dropPendingAction();
  push.actionPerformAfterLogin(action, result);
}

function readResult(): unknown {
  try {
    return decode(localStorage.getItem(resultKey) ?? '');
  } catch {
    return undefined;
  }
}
