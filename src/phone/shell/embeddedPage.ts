import { framedAddress } from '#kit/document/framedAddress';

/** Tells the address of a page from the id of a handler. */
export const isPageAddress = (text: string): boolean =>
  /\/|\.(html?|jsp)\b/i.test(text) && framedAddress(text) !== '';

export function embedPage(place: HTMLElement, address: string): void {
  const frame = document.createElement('iframe');
  frame.className = 'vq-embedded-page';
  frame.src = address;
  place.append(frame);
}
