import { vq } from '#core/root';
import { ownOrigin, pageAddress } from './pageAddress';
import { printWhenLoaded } from './printWhenLoaded';

interface IdleTask {
  cancel(): void;
}

declare global {
  interface VqRoot {
    /** Holds all browser windows that the app has opened, also those that the user has closed. */
    openWindows: Window[];
    printWindow?: Window;
    showPrint: (page: Window) => void;
    /** The session's own code brings these: the idle time, the time to answer its warning, and their start. */
    sessionTimeout?: IdleTask;
    timedoutWindowClose?: IdleTask;
    startTimer?: () => void;
  }
}

/** Opens a page in a browser window of its own. Our own pages reach the app by their `opener`. */
function openNewWindow(address: string, windowName: string, asked?: string): void {
  const page = pageAddress(address);
  if (!page) return;
  // The user works there for a while, so the idle time begins anew.
  vq.sessionTimeout?.cancel();
  vq.timedoutWindowClose?.cancel();
  vq.startTimer?.();
  const features = asked || 'resizable=1;';
  if (page.origin !== ownOrigin()) {
    // An earlier page of ours may stand under the name, and its window keeps the way back to the app.
    window.open(page.href, '_blank', `noopener,${features}`);
    return;
  }
  const opened = window.open(page.href, windowName, features);
  if (!opened) return;
  // A window that the user has left open may lie behind the app.
  opened.focus();
  vq.openWindows.push(opened);
  if (windowName !== 'PRINT_IMAGE') return;
  vq.printWindow = opened;
  vq.showPrint(opened);
}

vq.openWindows = [];
vq.showPrint = printWhenLoaded;
vq.openNewWindow = openNewWindow;
