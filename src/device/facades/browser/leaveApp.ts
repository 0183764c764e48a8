import { LOGGER } from '../../../core/log/logger';
import { needs } from '../../../core/needs';
import { container } from '../../container/container';

/** The one way out of the app, on the phone and in a browser. */
export function leaveApp(address: string, features = ''): void {
  if (needs.isHybrid) openOverApp(address, features);
  else if (isWebAddress(address)) {
    window.open(address, '_blank', ['noopener', features].filter(Boolean).join());
  }
}

/** On the phone a foreign page gets a window of its own: in the app's view it could reach the phone. */
export function openOverApp(address: string, features = ''): void {
  if (isWebAddress(address)) {
    container.openBrowser?.(address, '_blank', features || 'location=yes');
  }
}

function isWebAddress(address: string): boolean {
  const isOne = /^https?:\/\//i.test(address);
  if (!isOne) LOGGER.error(`This is no web address: ${address}`);
  return isOne;
}
