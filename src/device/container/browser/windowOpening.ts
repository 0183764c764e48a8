import { LOGGER } from '#core/log/logger';
import { ask } from './dialogs';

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
  const open = () => window.open(address, '_blank', features);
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
