import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import { page } from '#core/server/page';
import { container } from '../../container/container';

/** The one way out of the app, on the phone and in a browser. */
export function leaveApp(address: string, features = ''): void {
  if (needs.isHybrid) openOverApp(address, features);
  else {
    const target = webAddress(address);
    if (target) window.open(target, '_blank', ['noopener', features].filter(Boolean).join());
  }
}

/** On the phone a foreign page gets a window of its own: in the app's view it could reach the phone. */
export function openOverApp(address: string, features = ''): void {
  const target = webAddress(address);
  if (target) container.openBrowser?.(target, '_blank', features || 'location=yes');
}

/** In a browser the address takes the place of the app. */
export function replaceApp(address: string): void {
  if (needs.isHybrid) openOverApp(address);
  else {
    const target = webAddress(address);
    if (target) page.open(target);
  }
}

/**
 * Returns the full address of a web page, resolving a path on the app's server. Returns undefined
 * for anything else.
 */
export function webAddress(address: string): string | undefined {
  const isPath = /^\/(?![/\\])/.test(address);
  const whole = isPath ? new URL(address, needs.domainUrl || document.baseURI).href : address;
  if (/^https?:\/\//i.test(whole)) return whole;
  LOGGER.error(`This is no web address: ${address}`);
}
