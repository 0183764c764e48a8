import { LOGGER } from '#core/log/logger';
import { page } from '#core/server/page';
import { showAlert } from '../lifeCycle/nativeDialogs';

let isTold = false;

export const startFailure = {
  /** Shows the message with a button for another start. Web pages replace this. */
  show(tryAgain: () => void): void {
    showAlert('The app could not start.', undefined, 'Try again', tryAgain, undefined, tryAgain);
  },
};

/** Logs the cause, and tells the user once. Another start may succeed. */
export function tellStartFailure(cause: unknown): void {
  LOGGER.error(cause);
  if (isTold) return;
  isTold = true;
  startFailure.show(() => page.reload());
}
