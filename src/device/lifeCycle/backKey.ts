import { plainText } from '#core/dialogs/plainText';
import { openAfterSession } from '#core/server/sessionEnd';
import { frameworkText } from '#core/texts/frameworkText';
import { ownGlobal } from '#core/values/ownGlobal';
import { container } from '../container/container';
import { VarnelDeviceManager } from '../deviceData/deviceManager';
import { logToFile } from '../logFile/logFile';
import { forgetWaitingSteps } from '../login/forgetSession';
import { logoutQuestion } from '../login/logoutQuestion';
import { forgetUser } from '../signOn/signOnAnswer';
import { ownHomePage } from '../startUp/homePages';
import { showAlert } from './nativeDialogs';

/** The home page's routes while no workspace is open. */
const homeRoutes = ['', 'WORKSPACE_ID=undefined'];

/** Returns whether a window or panel is open over the page. If so, the key is meant for that. */
type Taker = () => boolean;

/** In the order in which they are asked. */
let takers: Taker[] = [];

function removeTaker(take: Taker): void {
  takers = takers.filter((other) => other !== take);
}

/**
 * A binding knows what may be open over its page, and registers here what the key does to it. The
 * returned function removes the registration.
 */
export function letWindowsTakeBackKey(take: Taker): () => void {
  takers = [...takers, take];
  return () => removeTaker(take);
}

/** Serves what opens over windows too, such as a menu or a calendar. The latest is asked first. */
export function takeBackKeyFirst(take: Taker): () => void {
  takers = [take, ...takers];
  return () => removeTaker(take);
}

/** Returns whether something was open over the page, which has now taken the key. */
export const offerBackKey = (): boolean => takers.some((take) => take());

let afterOpening = (): void => {};

/** Has a function run whenever something opens that the key closes. */
export function followOpenings(given: () => void): void {
  afterOpening = given;
}

export const tellOpening = (): void => afterOpening();

/** An older web view only tells how many entries its history has, and not which of them is on show. */
const canGoBack = (): boolean => ownGlobal('navigation')?.canGoBack ?? history.length > 1;

/**
 * On the login page and the home page, the key leaves the app. Everywhere else it goes back one
 * step, and where there is none, as on the landing page after a start, it leaves the app, too.
 */
export function onBackKeyDown(): void {
  if (VarnelDeviceManager.getInstance().getPlatform() !== 'Android') return;
  logToFile('', 'PHONE_BACK_PRESSED');
  if (offerBackKey()) return;
  const [address, route = ''] = location.href.split('#');
  if (address === `${container.pageRoot}login.html`) {
    logToFile('', 'LOGGED_OUT', [], () => container.exitApp?.());
  } else if (address === container.pageRoot + ownHomePage().file && homeRoutes.includes(route)) {
    logToFile('', 'APP_LOGOUT_PROMPT');
    confirmLogoutonBack();
  } else if (canGoBack()) history.back();
  else container.exitApp?.();
}

/** While the key is held, the phone raises the event more often than this, in milliseconds. */
const heldKeyPause = 2000;

/** The question that waits for its answer, with the time at which the key was last pressed. */
let question: { pressedAt: number } | undefined;

/**
 * An open dialog of the phone takes the back key for itself. So if the key comes after a pause, the
 * last question has gone and its answer got lost.
 */
export function confirmLogoutonBack(): void {
  const pressedAt = performance.now();
  if (question && pressedAt - question.pressedAt < heldKeyPause) {
    question.pressedAt = pressedAt;
    return;
  }
  const asked = { pressedAt };
  question = asked;
  // An answer that comes after the next question no longer counts.
  const logout = () => {
    if (question !== asked) return;
    forgetUser();
    forgetWaitingSteps();
    openAfterSession('login.html');
  };
  const stay = () => {
    if (question === asked) question = undefined;
  };
  showAlert(
    plainText(logoutQuestion(frameworkText('MSG_CONFIRM_LOGOUT', 'Do you want to Logout ?'))),
    frameworkText('LBL_CONFIRM_LOGOUT', 'Confirm Logout'),
    frameworkText('LBL_LOG_OUT', 'Logout'),
    logout,
    frameworkText('LBL_CANCEL', 'Cancel'),
    stay,
  );
}

/** A step back to a state without a hash leaves the app. */
export function updatePopContent(state?: { hash?: string } | null): void {
  if (state && !state.hash) confirmLogoutonBack();
}

Object.assign(globalThis, { confirmLogoutonBack, onBackKeyDown, updatePopContent });
