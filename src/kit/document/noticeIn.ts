import type { ShowNotice } from '../widgets/failedLoad';

const loadDrawing = () => import('./loadNotice');

/** Each binding calls this early, since a browser that has lost the connection could not load the code. */
export const prepareNotice = () => Promise.allSettled([loadDrawing()]);

/** Shows the notice of a failed load in this element. */
export const noticeIn =
  (getPlace: () => Element | undefined): ShowNotice =>
  async (notice, tryAgain, title) => {
    const { drawLoadNotice } = await loadDrawing();
    const place = notice.hasEnded ? undefined : getPlace();
    if (place) drawLoadNotice(notice, place, tryAgain, title);
  };
