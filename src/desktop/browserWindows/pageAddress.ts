import { needs } from '#core/needs';
import { webAddress } from '#device/facades/browser/leaveApp';

/** Returns the address from which the application server sends its own pages. */
export const ownOrigin = (): string =>
  new URL(needs.domainUrl || document.baseURI, document.baseURI).origin;

export const isOwnAddress = (address: string): boolean =>
  new URL(address, document.baseURI).origin === ownOrigin();

/**
 * Returns the whole address of a page, or undefined if it is no page's. Addresses on our own server get the token by
 * which it knows the user's requests. No other server may get that.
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
