import '#kit/session/requestHooks';
import './loadingSign.css';

globalThis.preLoadEvent = new CustomEvent('beforeLoad', { detail: { text: '' } });
globalThis.postLoadEvent = new CustomEvent('postLoad');

const create = (className: string): HTMLElement =>
  Object.assign(document.createElement('div'), { className });

const overlay = create('overlay');
const sign = create('loading-sign');
sign.role = 'status';

/** The last wait to begin gives the text. Scripts count the waits by the elements "modalWindow". */
export function showLoadingSign(text: string): void {
  sign.textContent = text;
  document.body.append(create('modalWindow'));
  // Put into the page again, it would fade in anew.
  if (!sign.isConnected) document.body.append(overlay, sign);
}

/** Ends all waits. */
export function hideLoadingSign(): void {
  for (const element of document.querySelectorAll('.modalWindow, .overlay')) element.remove();
  sign.remove();
}

window.addEventListener('beforeLoad', (event) =>
  showLoadingSign((event as typeof preLoadEvent).detail.text),
);
window.addEventListener('postLoad', hideLoadingSign);
