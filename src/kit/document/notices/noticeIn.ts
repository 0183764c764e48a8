import type { ShowNotice } from '../../widgets/failedLoad';
import { dropSecondTap } from '../gestures/dropSecondTap';

/** Each binding calls this early, since a browser that has lost the connection could not load the code. */
export const prepareNotice = () => import('./loadNotice').catch(() => undefined);

/** Shows the notice of a failed load in this element, above or below what the element has. */
export const noticeIn = (getPlace: () => Element | undefined, isAbove = false): ShowNotice =>
  async function show(notice, tryAgain, title) {
    const drawing = await prepareNotice();
    const place = notice.hasEnded ? undefined : getPlace();
    if (!place) return;
    if (!drawing) {
      // What has kept back the widget has kept back this code, too. The place would stay empty.
      setTimeout(show, 2000, notice, tryAgain, title);
      return;
    }
    const element = drawing.drawLoadNotice(notice, tryAgain, title);
    if (isAbove) place.prepend(element);
    else place.append(element);
  };

/**
 * Every form calls this after a failed check. The messages move the page, so the second tap of a hasty user would hit
 * something else, such as a marked field, whose message would go. If the form lacks a part, this leads to its notice.
 */
export function followFailedCheck(form?: Element): void {
  dropSecondTap();
  form?.querySelector<HTMLElement>(':scope > .vq-load-notice > button')?.focus();
}
