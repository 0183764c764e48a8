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

/** Each request starts the idle time anew. An open warning stays, but it no longer runs out. */
export function startTimer(): void {
  warningHandler.cancel();
  sessionManager.startSessionTimer();
}

sessionManager.describeQuestion = () => ({
  id: 'TIMEOUT_DIALOG_ID',
  cls: 'portal_pos_btn',
  title: frameworkText('LBL_WARN'),
});

// A computer that slept has stopped the timers.
document.addEventListener('visibilitychange', () => {
  if (!document.hidden) sessionManager.checkClock();
});

Object.assign(vq, {
  sessionTimeout: timeoutHandler,
  timedoutWindowClose: warningHandler,
  timedoutWindowCloseFn: sessionManager.refuse,
  startTimer,
  showTimeoutWarningMessage: sessionManager.ask,
});
