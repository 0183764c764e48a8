import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { afterPress } from '#kit/document/gestures/afterPress';
import { mask, unmask } from '../toolkit/masks/mask';
import { pageWindows } from '../toolkit/windows/windowGroup';

declare global {
  interface VqJsutil {
    showLoadingMsgOnBody: typeof showLoadingMsgOnBody;
    hideLoadingMsgOnBody: typeof hideLoadingMsgOnBody;
  }
}

let isWanted = false;
let covered: HTMLElement | undefined;

function uncover(): void {
  if (covered) unmask(covered);
  covered = undefined;
}

function cover(): void {
  // The wait may have ended during the user's press.
  if (!isWanted) return;
  const area = pageWindows.getActive()?.element ?? document.body;
  // A new mask would take the focus again.
  if (area === covered && area.ariaBusy) return;
  uncover();
  covered = area;
  mask(area, frameworkText('LOADING_MSG', 'Loading'));
}

/**
 * Covers the front window or, without one, the whole page, and says that the app is loading. A press that has begun
 * before still counts.
 */
export function showLoadingMsgOnBody(): void {
  isWanted = true;
  afterPress(cover);
}

export function hideLoadingMsgOnBody(): void {
  isWanted = false;
  uncover();
}

/** Uncovers the page and all windows, also those that other code has covered. */
export function uncoverAll(): void {
  hideLoadingMsgOnBody();
  unmask(document.body);
  for (const window of pageWindows.windows) if (window.isMasked()) window.unmask();
}

/** The mask for scripts. What the core waits for covers the page by itself, unless it is quiet. */
vq.LoadMask = {
  show(request) {
    if (!request) showLoadingMsgOnBody();
    return request;
  },
  hide(request) {
    if (!request) hideLoadingMsgOnBody();
  },
};

Object.assign(vq.jsutil, { showLoadingMsgOnBody, hideLoadingMsgOnBody });
