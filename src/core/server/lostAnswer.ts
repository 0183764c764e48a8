import { showDialog } from '../dialogs/dialog';
import { showErrorOnce } from '../dialogs/errorWindow';
import { frameworkText } from '../texts/frameworkText';
import { VRB } from '../texts/resourceBundle';
import { outcomeOfFailure } from './outcome';
import type { RequestConfig } from './requestConfig';

export const lostAnswerText = (): string =>
  VRB.getFWBundleValue('ERR_NO_ANSWER') ||
  'No answer has arrived, but this may have gone through. Please check before you try again.';

/** Only OK closes the message, so that it also outlasts a step back to another screen. */
function tellOnce(message: string, next?: () => void): void {
  const title = frameworkText('LBL_ERROR', 'Error');
  const open = () => showDialog({ dialogType: 'ERROR', title, message, closeInd: false }, next);
  showErrorOnce(message, open, true);
}

/**
 * Says that a change may have been made, and reloads what would show it. Without a connection the
 * reload fails too, which needs no message of its own.
 */
export function tellLostAnswer(reload?: () => void): void {
  tellOnce(lostAnswerText());
  reload?.();
}

const lostSessionText = (): string =>
  VRB.getFWBundleValue('ERR_SESSION_LOST') ||
  'Your session has ended, but your last step may have gone through. Please sign on again, and check before you repeat it.';

/** With changes whose results the user doesn't know, one may have been made before the session ended. */
export const endText = (openChanges: number): string =>
  openChanges > 0
    ? lostSessionText()
    : frameworkText('ERR_SESSION_ENDED', 'Your session has ended. Please sign on again.');

/** Says that the session has ended. The user's OK runs `leave`. */
export const tellEnd = (openChanges: number, leave: () => void): void =>
  tellOnce(endText(openChanges), leave);

const otherUserText = (): string =>
  VRB.getFWBundleValue('ERR_OTHER_USER') ||
  'Another user has signed on in this browser, so your session has ended here. Please sign on again.';

/** Says why this window can't go on. The user's OK runs `leave`. */
export const tellOtherUser = (leave: () => void): void => tellOnce(otherUserText(), leave);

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
