import type { ShowNotice } from '../widgets/failedLoad';

/** Shows the notice of a failed load in this element. The code for it loads with the first one. */
export const noticeIn =
  (place?: Element): ShowNotice =>
  async (notice, tryAgain) => {
    const { drawLoadNotice } = await import('./loadNotice');
    if (place && !notice.hasEnded) drawLoadNotice(notice, place, tryAgain);
  };
