import type { BrowserWindow } from '#device/container/container';
import { removeGlobal, setGlobal } from '../../common/session/sessionValues';
import { refreshList } from '../dialog/refreshList';

const key = 'isChargeBeingPaid';

/** Runs the callback when the user is back from another page or window. */
export function whenBack(run: () => void): void {
  const listening = new AbortController();
  const { signal } = listening;
  const end = () => {
    if (document.hidden) return;
    listening.abort();
    run();
  };
  // Not every phone hides the app behind a window above it.
  addEventListener('focus', end, { signal });
  document.addEventListener('visibilitychange', end, { signal });
}

/** Remembers that the payment page is open, since the app may reload below it. The list of orders then asks for the value. */
export function rememberPayment(window: BrowserWindow): void {
  setGlobal(key, 'true');
  window.on('exit', () => removeGlobal(key));
}

/** Reloads the orders when the seller is back from the payment page. */
export function reloadAfterPayment(widgetId: string): void {
  removeGlobal(key);
  whenBack(() => refreshList(widgetId));
}
