import { showDialog } from '#core/dialogs/dialog';
import type { Dialog } from '#core/needs';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { newsOfActivity, shareActivity } from './activity';
import { Deadline } from './deadline';
import { idleTime } from './idleTime';

declare global {
  interface VqRoot {
    sessionManager?: typeof sessionManager;
    /** Ends the session without a question. */
    logoutSuccess?: () => void;
    sendActiveToken?: () => void;
    /** Deletes the state that screens keep in the browser. */
    deleteCookies?: () => void;
  }
}

const timeToAnswer = 60_000;

let question: Dialog | undefined;
let isLoggingOut = false;

/** These run when the user answers the open question with yes. */
const next = new Set<() => void>();

function endQuestion(): void {
  question?.close();
  question = undefined;
  next.clear();
  sessionManager.timeoutHandler.cancel();
  sessionManager.warningHandler.cancel();
}

function refuse(): void {
  endQuestion();
  vq.logoutSuccess?.();
}

function goOn(): void {
  const steps = [...next];
  endQuestion();
  for (const step of steps) step();
}

function stay(): void {
  sessionManager.startSessionTimer();
  vq.sendActiveToken?.();
}

/**
 * If the user has been active in another window of theirs, the idle time starts again from that moment, and this returns
 * true. The question closes, unless something else waits for its answer.
 */
function goOnAsElsewhere(): boolean {
  const idle = newsOfActivity();
  if (idle === undefined) return false;
  if ([...next].every((step) => step === stay)) endQuestion();
  sessionManager.warningHandler.cancel();
  sessionManager.timeoutHandler.start(Math.max(idleTime() - idle, 0));
  return true;
}

const openQuestion = (): Dialog =>
  showDialog({
    dialogType: 'USERDEFINED',
    dialogStyle: 'YES_NO',
    closeInd: false,
    title: frameworkText('LBL_MESSAGE'),
    message: VRB.getFWBundleValue('TIMEOUT_NOTIFICATION'),
    noHandler: refuse,
    yesHandler: goOn,
    ...sessionManager.describeQuestion(),
  });

/** Asks an idle user whether to stay signed in. Without an answer, the session ends. */
export const sessionManager = {
  timeoutHandler: new Deadline(() => {
    if (!goOnAsElsewhere()) sessionManager.ask(stay);
  }),
  warningHandler: new Deadline(() => {
    if (!goOnAsElsewhere()) refuse();
  }),

  refuse,

  /** A binding overrides this with its own settings for the question. */
  describeQuestion: (): object => ({}),

  /**
   * If the user answers with yes, the given step runs. The time may run out again while the
   * question is open.
   */
  ask(step: () => void): void {
    next.add(step);
    sessionManager.timeoutHandler.cancel();
    question ??= openQuestion();
    if (!sessionManager.warningHandler.isRunning) {
      sessionManager.warningHandler.start(timeToAnswer);
    }
  },

  /** Every action of the user starts the idle time again. */
  startSessionTimer(): void {
    if (isLoggingOut) return;
    sessionManager.timeoutHandler.start(idleTime());
    shareActivity();
  },

  /** Call this when another window may have told of the user's activity. */
  hearOtherWindows(): void {
    if (question || sessionManager.timeoutHandler.isRunning) goOnAsElsewhere();
  },

  /** Checks the deadlines when the app returns from the background. */
  checkClock(): void {
    sessionManager.timeoutHandler.checkClock();
    sessionManager.warningHandler.checkClock();
  },

  /** During a logout, the user is not asked whether to stay. */
  setLoggingOut(isUnderWay: boolean): void {
    isLoggingOut = isUnderWay;
    if (isUnderWay) endQuestion();
  },
};

vq.sessionManager = sessionManager;
