import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { mask, unmask } from '../toolkit/masks/mask';
import { pageWindows } from '../toolkit/windows/windowGroup';

declare global {
  interface VqJsutil {
    showLoadingMsgOnBody: typeof showLoadingMsgOnBody;
    hideLoadingMsgOnBody: typeof hideLoadingMsgOnBody;
  }
}

let covered: HTMLElement | undefined;

/** Covers the front window or, without one, the whole page, and says that the app is loading. */
export function showLoadingMsgOnBody(): void {
  const area = pageWindows.getActive()?.element ?? document.body;
  // A new mask would take the focus again.
  if (area === covered && area.ariaBusy) return;
  hideLoadingMsgOnBody();
  covered = area;
  mask(area, frameworkText('LOADING_MSG', 'Loading'));
}

export function hideLoadingMsgOnBody(): void {
  if (covered) unmask(covered);
  covered = undefined;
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
