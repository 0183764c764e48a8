import { lostAnswerText, showErrorWin } from '../dialogs/errorWindow';
import { outcomeOfFailure } from './outcome';
import type { RequestConfig } from './requestConfig';

/** Says that a change may have been made, and reloads what would show it. */
export function tellLostAnswer(reload?: () => void): void {
  showErrorWin(lostAnswerText());
  reload?.();
}

/**
 * Returns the `invokeFailure` of a request that changes something. If the request was refused, the
 * general error window shows.
 */
export const hearLoss =
  (reload?: () => void): RequestConfig['invokeFailure'] =>
  (_config, _params, status, readyState) => {
    const isRefused = outcomeOfFailure({ status, readyState }) === 'refused';
    if (!isRefused) tellLostAnswer(reload);
    return isRefused;
  };
