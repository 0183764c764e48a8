import { showError } from '../../common/screens/dialogBox';
import type { OrderResult } from './answers';

/**
 * Shows the server's reason for refusing a step, or the given text if there is none. A colleague may have taken the step
 * already, so `reload` then shows how things stand.
 */
export function showFailure(
  { message }: OrderResult,
  otherwise: string,
  reload?: () => void,
): void {
  showError(message || otherwise);
  reload?.();
}

/** Shows that a request for a service was lost or has failed without a reason. */
export const showServiceFailure = (): void =>
  showError('Something went wrong. Plesse try again later.');
