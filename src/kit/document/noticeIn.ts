import type { ShowNotice } from '../widgets/failedLoad';

/** Shows the notice of a failed load in this element. The code for it loads with the first one. */
export const noticeIn =
  (getPlace: () => Element | undefined): ShowNotice =>
  async (notice, tryAgain) => {
    const { drawLoadNotice } = await import('./loadNotice');
    const place = notice.hasEnded ? undefined : getPlace();
    if (place) drawLoadNotice(notice, place, tryAgain);
  };
