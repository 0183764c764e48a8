import '#core/dialogs/dialog';
import type { Dialog } from '#core/needs';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { systemPreferences } from '#metadata/preferences/preferences';
import { Deadline } from './deadline';

declare global {
  interface VqRoot {
    sessionManager?: typeof sessionManager;
    /** Ends the session without a question. */
    logoutSuccess?: () => void;
    sendActiveToken?: () => void;
  }
}

const usualIdleTime = 14_000;
const timeToAnswer = 60_000;

/** Returns milliseconds, in spite of the setting's name. */
function idleTime(): number {
  const setting = Number(systemPreferences.getIdleSessionTimeoutInSeconds());
  return setting > 0 ? setting : usualIdleTime;
}

let question: Dialog | undefined;
let isLoggingOut = false;

function endQuestion(): void {
  question?.close();
  question = undefined;
  sessionManager.timeoutHandler.cancel();
  sessionManager.warningHandler.cancel();
}

function refuse(): void {
  endQuestion();
  vq.logoutSuccess?.();
}

/** The time may run out again while the question is open. */
function ask(): void {
  if (question) return;
  question = new vq.Dialog({
    dialogType: 'USERDEFINED',
    dialogStyle: 'YES_NO',
    closeInd: false,
    title: VRB.getFWBundleValue('LBL_MESSAGE'),
    message: VRB.getFWBundleValue('TIMEOUT_NOTIFICATION'),
    noHandler: refuse,
    yesHandler() {
      endQuestion();
      sessionManager.startSessionTimer();
      vq.sendActiveToken?.();
    },
  });
  question.show();
  sessionManager.warningHandler.start(timeToAnswer);
}

/** Asks an idle user whether to stay signed in, and takes silence for a no. */
export const sessionManager = {
  timeoutHandler: new Deadline(ask),
  warningHandler: new Deadline(refuse),

  /** Every sign of life starts the idle time anew. */
  startSessionTimer(): void {
    if (!isLoggingOut) sessionManager.timeoutHandler.start(idleTime());
  },

  /** Checks the deadlines when the app returns from the background. */
  checkClock(): void {
    sessionManager.timeoutHandler.checkClock();
    sessionManager.warningHandler.checkClock();
  },

  /** During a logout there is nothing to keep alive. */
  setLoggingOut(isUnderWay: boolean): void {
    isLoggingOut = isUnderWay;
    if (isUnderWay) endQuestion();
  },
};

vq.sessionManager = sessionManager;
