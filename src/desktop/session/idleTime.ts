import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { sessionManager } from '#kit/session/sessionTimer';
import '../browserWindows/openNewWindow';
import '../browserWindows/showModalDialog';

declare global {
  interface VqRoot {
    timedoutWindowCloseFn: () => void;
  }
}

const { timeoutHandler, warningHandler } = sessionManager;

/**
 * Starts the idle time again, which each request does. An open warning stays, but doesn't end the session any more.
 */
export function startTimer(): void {
  warningHandler.cancel();
  sessionManager.startSessionTimer();
}

sessionManager.describeQuestion = () => ({
  id: 'TIMEOUT_DIALOG_ID',
  cls: 'portal_pos_btn',
  title: frameworkText('LBL_WARN'),
});

// While a computer sleeps, its timers stop.
document.addEventListener('visibilitychange', () => {
  if (!document.hidden) sessionManager.checkClock();
});
addEventListener('storage', sessionManager.hearOtherWindows);

Object.assign(vq, {
  sessionTimeout: timeoutHandler,
  timedoutWindowClose: warningHandler,
  timedoutWindowCloseFn: sessionManager.refuse,
  startTimer,
  showTimeoutWarningMessage: sessionManager.ask,
});
