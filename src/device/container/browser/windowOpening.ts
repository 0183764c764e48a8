import { LOGGER } from '#core/log/logger';
import { ask } from './dialogs';

/**
 * The page may belong to another site, which could put one of its own in the place of the app. In return, the app can only
 * close windows that show a page of its own server.
 */
function openWithoutHold(address: string, features: string): Window | null {
  const page = window.open(address, '_blank', features);
  if (page) page.opener = null;
  return page;
}

/**
 * Opens a window and hands it over. A browser opens none that comes long after a press, such as
 * after a slow answer of the server, so the user presses again then. Without a window, null is
 * handed over.
 */
export function openWindow(
  address: string,
  features: string,
  handOver: (page: Window | null) => void,
): void {
  const open = () => openWithoutHold(address, features);
  const page = open();
  if (page) {
    handOver(page);
    return;
  }
  let pageNow: Window | null = null;
  const question = {
    title: 'Open the page?',
    message: 'It is ready, but the browser did not let the app open its window.',
    buttons: ['Cancel', 'Open'],
    atPress(button: number) {
      if (button === 2) pageNow = open();
    },
  };
  ask(question, () => {
    if (!pageNow) LOGGER.error('The browser did not let the app open a window.');
    handOver(pageNow);
  });
}
