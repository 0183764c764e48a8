import { showDialog } from '#core/dialogs/dialog';
import type { Dialog } from '#core/needs';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '#kit/document/element';
import { newsOfActivity, shareActivity } from '#kit/session/activity';
import { Deadline } from '#kit/session/deadline';
import { idleTime } from '#kit/session/idleTime';
import { systemPreferences } from '#metadata/preferences/preferences';
import { utility } from '../page/utility';
import { timeToClose } from './logout';

declare global {
  interface VqRoot {
    idleSessionTimeout: typeof idleSessionTimeout;
  }
}

const timeToAnswer = 60_000;
const signsOfLife = ['mouseup', 'keydown', 'click', 'touchstart', 'touchmove', 'touchend'];

/** Returns the milliseconds without any activity after which the session ends. */
function logoutTime(): number {
  const setting = Number(systemPreferences.getMaxInactiveInterval());
  return setting > 0 ? setting : idleTime() + timeToAnswer;
}

/** A user who is already logging out is not asked, and not logged out again. */
const deadlineFor = (step: 'idleTimeout' | 'idleLogout') =>
  new Deadline(() => {
    if (!vq.lib.logoutInProgress && !goOnAsElsewhere()) idleSessionTimeout[step]();
  });

const warning = deadlineFor('idleTimeout');
const logout = deadlineFor('idleLogout');

let question: Dialog | undefined;
let ticker: ReturnType<typeof setInterval> | undefined;
const stopWatch = element('span', { id: 'stopWatch' });

function closeQuestion(): void {
  clearInterval(ticker);
  question?.close();
  question = undefined;
}

/** Both times begin with the last activity, which was this many milliseconds ago. */
function startDeadlines(idle = 0): void {
  warning.start(Math.max(idleTime() - idle, 0));
  logout.start(Math.max(logoutTime() - idle, 0));
}

/**
 * If the user has been active in another window of theirs, the question closes, the times start again from that moment,
 * and this returns true.
 */
function goOnAsElsewhere(): boolean {
  const idle = newsOfActivity();
  if (idle === undefined) return false;
  closeQuestion();
  startDeadlines(idle);
  return true;
}

/** Shows the remaining seconds. They follow the clock, as the session does. */
function startCountdown(): void {
  const seconds = (logoutTime() - idleTime()) / 1000;
  const start = Date.now();
  clearInterval(ticker);
  stopWatch.textContent = String(seconds);
  ticker = setInterval(() => {
    const passed = Math.round((Date.now() - start) / 1000);
    const left = Math.max(Math.trunc(seconds) - passed, 0);
    stopWatch.textContent = String(left);
    if (left === 0) clearInterval(ticker);
  }, 1000);
}

function createMessage(): HTMLElement {
  return element(
    'div',
    {},
    element(
      'div',
      {},
      `${frameworkText('LBL_TIMEOUT_CLOSE')} `,
      stopWatch,
      ` ${frameworkText('LBL_SECONDS', 'Second(s)')}`,
    ),
    element('div', {}, frameworkText('LBL_IDLE_SESSION_TIMEOUT')),
  );
}

function stay(): void {
  closeQuestion();
  idleSessionTimeout.resetTimers();
}

function logOut(): void {
  warning.cancel();
  logout.cancel();
  closeQuestion();
  setTimeout(utility.logoutUser, timeToClose);
}

/** Asks an idle user whether to stay signed in, and ends the session of one who is away. */
export const idleSessionTimeout = {
  startTimers(): void {
    startDeadlines();
    shareActivity();
  },
  resetTimers: (): void => idleSessionTimeout.startTimers(),
  /** Activity leaves an open question on the screen, and its countdown then starts again. */
  idleTimeout(): void {
    startCountdown();
    question ??= showDialog({
      dialogType: 'WARNING',
      title: frameworkText('LBL_SESSION_TIMEOUT'),
      message: createMessage(),
      okHandler: stay,
      cancelHandler: logOut,
    });
  },
  idleLogout: logOut,
};

function watchSession(): void {
  for (const sign of signsOfLife) {
    document.addEventListener(sign, idleSessionTimeout.resetTimers, {
      capture: true,
      passive: true,
    });
  }
  // A phone stops the timers while the app is in the background.
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) return;
    logout.checkClock();
    warning.checkClock();
  });
  addEventListener('storage', () => {
    if (logout.isRunning) goOnAsElsewhere();
  });
  idleSessionTimeout.startTimers();
}

document.addEventListener('pageinit', watchSession, { once: true });

vq.idleSessionTimeout = idleSessionTimeout;
