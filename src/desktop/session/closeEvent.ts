import { vq } from '#core/root';
import { logOutWithPage } from '#kit/document/session/logoutWithPage';
import { byId } from '../toolkit/base/componentTable';
import { stateStore } from '../toolkit/state/stateStore';
import { pageWindows } from '../toolkit/windows/windowGroup';
import { doLogoutViaAjax } from './logout';
import { deleteCookies } from './screenState';

declare global {
  interface VqRoot {
    handleCloseEvent: typeof handleCloseEvent;
  }
}

const keyF4 = 115;

/** The ids of windows that open again when the app starts the next time. */
const keptWindows = ['productRateCardWinId', 'AUDIT_LIST_VIEW_WINDOW'];

/** Says whether an event happened on the browser's title bar, which is above the page. */
const isOnTitleBar = ({ pageY, clientY }: Partial<MouseEvent>): boolean => {
  const top = pageY || clientY || 0;
  return top > -80 && top < 0;
};

/** Logs out if the user has closed the browser. Otherwise it stores which window was open. */
function handleCloseEvent(event: Partial<MouseEvent & KeyboardEvent>): void {
  if (isOnTitleBar(event) || (event.keyCode === keyF4 && event.altKey)) {
    doLogoutViaAjax();
    return;
  }
  if (byId('SUCCESS_LOGGEDOUT_WINDOW_ID')) return;
  const open = pageWindows.windows.findLast(({ id }) => keptWindows.includes(id));
  if (open) stateStore.set('OPEN_WIN', open.id);
  else stateStore.clear('OPEN_WIN');
}

addEventListener('pagehide', handleCloseEvent);
// Also deletes the open window that the listener above may have stored.
logOutWithPage(deleteCookies);

vq.handleCloseEvent = handleCloseEvent;
