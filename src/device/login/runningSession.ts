import { ajax } from '#core/server/ajax';
import { isSessionExpired } from '#core/server/answerChecks';
import { openAfterSession } from '#core/server/sessionEnd';
import { noteSession } from '#core/server/sessionRenewal';
import { forgetEndedSession } from './forgetSession';

/** The settings of a request that only keeps the session in use. */
export const keepAlive = () => ({
  params: {
    INPUT_ACTION: 'ACTIVE_TOKEN',
    PAGE_CODE_TYPE: 'USER_PREF_CODE',
    PRODUCT_NAME: 'VARNEL',
    INPUT_PRODUCT: 'VARNEL',
    INPUT_SUB_PRODUCT: 'VARNEL',
    INPUT_FUNCTION_CODE: 'VSBLTY',
  },
  failureMessage: false,
});

function leaveEndedSession(): void {
  forgetEndedSession();
  openAfterSession('index.html');
}

/**
 * Runs the step if the session of this page still runs, or if its user has signed on again in another window: whoever logs
 * out here wants to be logged out there, too. Otherwise another user may have signed on in this browser, whom the step would
 * log out, so only `handleEnd` runs, which usually leaves the page. After any other failure the step runs, since it may
 * succeed. The time limit is in milliseconds.
 */
export function whileSessionRuns(
  step: () => void,
  handleEnd = leaveEndedSession,
  timeout?: number,
): void {
  const renew = noteSession();
  ajax({
    ...keepAlive(),
    keepsToken: true,
    timeout,
    success(answer) {
      if (!isSessionExpired(answer)) return step();
      renew().then((isRenewed) => (isRenewed ? step() : handleEnd()));
    },
    failure: step,
  });
}
