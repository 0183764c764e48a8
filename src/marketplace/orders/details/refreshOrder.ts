import { widgets } from '#workspace/widgets/widgets';
import { getGlobal } from '../../common/session/sessionValues';
import { detailsId, dispatchesId } from './detailsApp';

/**
 * Returns a function that reloads the order that is open now, in both widgets of its screen. Call this before a request.
 * If the user has gone on to another order by the time of its answer, nothing reloads, as that would remove what they
 * have entered there.
 */
export function orderRefresher(): () => void {
  const orderNo = getGlobal('orderNo');
  return () => {
    if (getGlobal('orderNo') !== orderNo) return;
    for (const widgetId of [detailsId, dispatchesId]) widgets.getWidget(widgetId)?.refresh();
  };
}
