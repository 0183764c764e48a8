import { LOGGER } from '#core/log/logger';
import { element } from '../element';
import { framedAddress } from './framedAddress';
import './embeddedPage.css';

/** Returns whether the text is the address of a page rather than the id of a handler. */
export const isPageAddress = (text: string): boolean =>
  /\/|\.(html?|jsp)\b/i.test(text) && framedAddress(text) !== '';

/** Few workspaces are pages, so the code for frames is not loaded for the first screen. */
export function embedPage(container: HTMLElement, address: string): void {
  const place = element('div');
  container.append(place);
  import('./pageFrame').then(
    ({ pageFrame }) => place.replaceWith(pageFrame(address, { class: 'vq-embedded-page' })),
    (error) => LOGGER.error('The page could not be shown.', error),
  );
}
