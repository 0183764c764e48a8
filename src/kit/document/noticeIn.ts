import type { ShowNotice } from '../widgets/failedLoad';

const loadDrawing = () => import('./loadNotice');

/** Each binding calls this early, since a browser that has lost the connection could not load the code. */
export const prepareNotice = () => Promise.allSettled([loadDrawing()]);

/** Shows the notice of a failed load in this element, above or below what the element has. */
export const noticeIn =
  (getPlace: () => Element | undefined, isAbove = false): ShowNotice =>
  async (notice, tryAgain, title) => {
    const { drawLoadNotice } = await loadDrawing();
    const place = notice.hasEnded ? undefined : getPlace();
    if (!place) return;
    const element = drawLoadNotice(notice, tryAgain, title);
    if (isAbove) place.prepend(element);
    else place.append(element);
  };

/** Leads a user who wants to send a form to the notice of what the form lacks. */
export const focusNotice = (form?: Element): void =>
  form?.querySelector<HTMLElement>(':scope > .vq-load-notice > button')?.focus();
