import { element } from '#kit/document/element';
import { afterPress } from '#kit/document/gestures/afterPress';
import '#kit/session/requestHooks';
import './loadingSign.css';

globalThis.preLoadEvent = new CustomEvent('beforeLoad', { detail: { text: '' } });
globalThis.postLoadEvent = new CustomEvent('postLoad');

const overlay = element('div', { class: 'overlay' });
const sign = element('div', { class: 'loading-sign', role: 'status' });

function cover(): void {
  // All waits may have ended during the user's press. Appending the sign again would restart its fade.
  if (!sign.isConnected && document.querySelector('.modalWindow')) {
    document.body.append(overlay, sign);
  }
}

/** The wait that began last sets the text. Scripts count the waits by the elements "modalWindow". */
export function showLoadingSign(text: string): void {
  sign.textContent = text;
  document.body.append(element('div', { class: 'modalWindow' }));
  afterPress(cover);
}

/** Ends all waits. */
export function hideLoadingSign(): void {
  for (const wait of document.querySelectorAll('.modalWindow, .overlay')) wait.remove();
  sign.remove();
}

window.addEventListener('beforeLoad', (event) =>
  showLoadingSign((event as typeof preLoadEvent).detail.text),
);
window.addEventListener('postLoad', hideLoadingSign);
