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

/** Covers the window in front, else the whole page, and says that the app is loading. */
export function showLoadingMsgOnBody(): void {
  const area = pageWindows.getActive()?.element ?? document.body;
  // A new mask would take the focus once more.
  if (area === covered && area.ariaBusy) return;
  hideLoadingMsgOnBody();
  covered = area;
  mask(area, frameworkText('LOADING_MSG', 'Loading'));
}

export function hideLoadingMsgOnBody(): void {
  if (covered) unmask(covered);
  covered = undefined;
}

/** Uncovers the page and all windows, whoever has covered them. */
export function uncoverAll(): void {
  hideLoadingMsgOnBody();
  unmask(document.body);
  for (const window of pageWindows.windows) if (window.isMasked()) window.unmask();
}

Object.assign(vq.jsutil, { showLoadingMsgOnBody, hideLoadingMsgOnBody });
