import { page } from '#core/server/page';
import { showAlert } from '../lifeCycle/nativeDialogs';

let isTold = false;

/** Without the server's scripts there is nothing to show. What has failed before may work at a new start. */
export function tellStartFailure(): void {
  if (isTold) return;
  isTold = true;
  const tryAgain = () => page.reload();
  showAlert('The app could not start.', undefined, 'Try again', tryAgain, undefined, tryAgain);
}
