import { framedAddress } from './framedAddress';
import './embeddedPage.css';

/** Returns whether the text is the address of a page rather than the id of a handler. */
export const isPageAddress = (text: string): boolean =>
  /\/|\.(html?|jsp)\b/i.test(text) && framedAddress(text) !== '';

export function embedPage(container: HTMLElement, address: string): void {
  const frame = document.createElement('iframe');
  frame.className = 'vq-embedded-page';
  frame.src = address;
  container.append(frame);
}
