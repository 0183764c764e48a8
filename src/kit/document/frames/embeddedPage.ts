import { framedAddress } from './framedAddress';
import { pageFrame } from './pageFrame';
import './embeddedPage.css';

/** Returns whether the text is the address of a page rather than the id of a handler. */
export const isPageAddress = (text: string): boolean =>
  /\/|\.(html?|jsp)\b/i.test(text) && framedAddress(text) !== '';

export function embedPage(container: HTMLElement, address: string): void {
  container.append(pageFrame(address, { class: 'vq-embedded-page' }));
}
