import { LOGGER } from '#core/log/logger';
import { htmlDecode } from '#core/values/texts';

/**
 * A frame inside the app may show only pages of the web and those of the app's own package. For any
 * other address the frame stays empty, since that could run a script here or read the phone's
 * files.
 */
export function framedAddress(written = ''): string {
  // Between the parameters, servers may write the ampersand as a character reference.
  const address = htmlDecode(written);
  if (!address) return '';
  const link = document.createElement('a');
  link.href = address;
  const packageFolder = new URL('.', document.baseURI).href;
  if (/^https?:$/.test(link.protocol) || link.href.startsWith(packageFolder)) return address;
  LOGGER.error(`This page may not stand in a frame: ${address}`);
  return '';
}
