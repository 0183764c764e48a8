import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import { page } from '#core/server/page';
import { container } from '../../container/container';

/** The only way to leave the app, on the phone and in a browser. */
export function leaveApp(address: string, features = ''): void {
  if (needs.isHybrid) openOverApp(address, features);
  else {
    const target = webAddress(address);
    if (target) window.open(target, '_blank', ['noopener', features].filter(Boolean).join());
  }
}

/**
 * On the phone, a foreign page opens in a window of its own. In the app's view it would have access
 * to the phone.
 */
export function openOverApp(address: string, features = ''): void {
  const target = webAddress(address);
  if (target) container.openBrowser?.(target, '_blank', features || 'location=yes');
}

/** In a browser, the address replaces the app. */
export function replaceApp(address: string): void {
  if (needs.isHybrid) openOverApp(address);
  else {
    const target = webAddress(address);
    if (target) page.open(target);
  }
}

/**
 * Returns the full address of a web page. A path is resolved on the app's server. Returns undefined
 * for anything else.
 */
export function webAddress(address: string): string | undefined {
  const isPath = /^\/(?![/\\])/.test(address);
  const whole = isPath ? new URL(address, needs.domainUrl || document.baseURI).href : address;
  if (/^https?:\/\//i.test(whole)) return whole;
  LOGGER.error(`This is no web address: ${address}`);
}
