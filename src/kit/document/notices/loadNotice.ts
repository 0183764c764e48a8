/*
 * Draws the notice as a heading if there is a title, a text and a button, and returns it for the
 * caller to insert. The owner bounds its life: when the owner ends, the notice leaves the page.
 */
import type { Owner } from '#core/components/lifetime';
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '../element';
import { listen } from '../listen';
import './loadNotice.css';

/** Says that a widget's data has not come, and offers to load it again. */
export function drawLoadNotice(owner: Owner, tryAgain: () => void, title?: string): HTMLElement {
  const text = frameworkText('ERR_NOT_LOADED', 'This could not be loaded.');
  const button = element('button', { type: 'button' }, frameworkText('LBL_TRY_AGAIN', 'Try again'));
  const notice = element(
    'div',
    { class: 'vq-load-notice', role: 'status' },
    ...(title ? [element('h2', {}, title)] : []),
    element('p', {}, text),
    button,
  );
  // The wrapper keeps the click event from reaching the callback as an argument.
  listen(owner, button, 'click', () => tryAgain());
  owner.own(() => notice.remove());
  return notice;
}
