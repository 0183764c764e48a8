import { LOGGER } from '../../../core/log/logger';
import { needs } from '../../../core/needs';
import { container } from '../../container/container';

/**
 * The one way out of the app. On the phone a foreign page opens in a window over the app, because in
 * the app's own view it could reach the phone.
 */
export function leaveApp(address: string, features = ''): void {
  if (!/^https?:\/\//i.test(address)) LOGGER.error(`This is no web address: ${address}`);
  else if (needs.isHybrid) container.openBrowser?.(address, '_blank', features || 'location=yes');
  else window.open(address, '_blank', ['noopener', features].filter(Boolean).join());
}
