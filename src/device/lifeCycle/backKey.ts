import { page } from '#core/server/page';
import { container } from '../container/container';
import { VarnelDeviceManager } from '../deviceData/deviceManager';
import { logToFile } from '../logFile/logFile';
import { forgetUser } from '../signOn/signOnAnswer';
import { ownHomePage } from '../startUp/homePages';
import { showAlert } from './nativeDialogs';

/** The home page's routes while no workspace is open. */
const homeRoutes = ['', 'WORKSPACE_ID=undefined'];

/** Returns whether a window or panel lies over the page. Then the key is meant for that one. */
type Taker = () => boolean;

const takers = new Set<Taker>();

/** A binding knows what may lie over its page, and says here what the key does to it. The result ends that. */
export function letWindowsTakeBackKey(take: Taker): () => void {
  takers.add(take);
  return () => void takers.delete(take);
}

/** The login page and the home page end the app's history; everywhere else the key goes back one step. */
export function onBackKeyDown(): void {
  if (VarnelDeviceManager.getInstance().getPlatform() !== 'Android') return;
  logToFile('', 'PHONE_BACK_PRESSED');
  if ([...takers].some((take) => take())) return;
  const [address, route = ''] = location.href.split('#');
  if (address === `${container.pageRoot}login.html`) {
    logToFile('', 'LOGGED_OUT', [], () => container.exitApp?.());
  } else if (address === container.pageRoot + ownHomePage().file && homeRoutes.includes(route)) {
    logToFile('', 'APP_LOGOUT_PROMPT');
    confirmLogoutonBack();
  } else history.back();
}

export function confirmLogoutonBack(): void {
  const logout = () => {
    forgetUser();
    page.open('login.html');
  };
  showAlert('Do you want to Logout ?', 'Confirm Logout', 'Logout', logout, 'Cancel');
}

/** A step back to a state without a hash is a step out of the app. */
export function updatePopContent(state?: { hash?: string } | null): void {
  if (state && !state.hash) confirmLogoutonBack();
}

Object.assign(globalThis, { confirmLogoutonBack, onBackKeyDown, updatePopContent });
