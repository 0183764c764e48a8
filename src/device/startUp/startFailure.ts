import { LOGGER } from '#core/log/logger';
import { page } from '#core/server/page';
import { showAlert } from '../lifeCycle/nativeDialogs';

let isTold = false;

/** Logs the cause, and tells the user once. Another start may succeed. */
export function tellStartFailure(cause: unknown): void {
  LOGGER.error(cause);
  if (isTold) return;
  isTold = true;
  const tryAgain = () => page.reload();
  showAlert('The app could not start.', undefined, 'Try again', tryAgain, undefined, tryAgain);
}
