import { needs } from '#core/needs';
import { webAddress } from '#device/facades/browser/leaveApp';

/** Returns where the application server's own pages come from. */
export const ownOrigin = (): string =>
  new URL(needs.domainUrl || document.baseURI, document.baseURI).origin;

export const isOwnAddress = (address: string): boolean =>
  new URL(address, document.baseURI).origin === ownOrigin();

/**
 * Returns the whole address of a page, or undefined for what is none. Our own server takes the request for the
 * user's by a token, which no other server may get.
 */
export function pageAddress(address: string): URL | undefined {
  const target = webAddress(new URL(address, document.baseURI).href);
  if (!target) return undefined;
  const page = new URL(target);
  if (page.origin !== ownOrigin()) return page;
  const { systemPreferences } = needs;
  const token = encodeURIComponent(systemPreferences.getCSRFUniqueId() ?? '');
  const before = page.search ? `${page.search}&` : '?';
  page.search = `${before}${systemPreferences.getCSRFKeyName()}=${token}`;
  return page;
}
