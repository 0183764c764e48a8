import { element } from '#kit/document/element';
import { afterPress } from '#kit/document/gestures/afterPress';
import '#kit/session/requestHooks';
import './loadingSign.css';

globalThis.preLoadEvent = new CustomEvent('beforeLoad', { detail: { text: '' } });
globalThis.postLoadEvent = new CustomEvent('postLoad');

const overlay = element('div', { class: 'overlay' });
const sign = element('div', { class: 'loading-sign', role: 'status' });

/** The page has an element for each wait, by which scripts count them. */
let waits: HTMLElement[] = [];

function cover(): void {
  // All waits may have ended during the user's press. Appending the sign again would restart its fade.
  if (waits.length > 0 && !sign.isConnected) document.body.append(overlay, sign);
}

/** The wait that began last sets the text. */
export function showLoadingSign(text: string): void {
  sign.textContent = text;
  const wait = element('div', { class: 'modalWindow' });
  waits.push(wait);
  document.body.append(wait);
  afterPress(cover);
}

/** Ends all waits. */
export function hideLoadingSign(): void {
  for (const part of [...waits, overlay, sign]) part.remove();
  waits = [];
}

window.addEventListener('beforeLoad', (event) =>
  showLoadingSign((event as typeof preLoadEvent).detail.text),
);
window.addEventListener('postLoad', hideLoadingSign);
