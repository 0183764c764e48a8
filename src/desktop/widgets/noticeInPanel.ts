import { noticeIn } from '#kit/document/notices/noticeIn';
import type { ShowNotice } from '#kit/widgets/failedLoad';
import type { Panel } from '../toolkit/panel/panel';

/** Shows the notice of a failed load in a panel that has no children yet, and may not be drawn. */
export const noticeInPanel =
  (panel: Panel): ShowNotice =>
  (notice, tryAgain) => {
    const place = document.createElement('div');
    panel.update(place);
    notice.own(() => place.remove());
    noticeIn(() => place)(notice, tryAgain);
  };
