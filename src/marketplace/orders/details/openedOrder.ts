import type { Listener } from '#core/events/observable';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import { keepInEntry } from '#kit/document/history/historyEntries';
import { addToRequests } from '../../common/lists/requestFields';
import { getGlobal, setGlobal } from '../../common/session/sessionValues';
import { detailsId, dispatchesId } from './detailsApp';

/** Whoever opens an order names it in this hook of the screen's requests. That may be a script of the server. */
let opener: Listener | null = null;

const openOrder = () => ({ orderNo: getGlobal('orderNo') ?? '' });

/** The hook may also add other fields. The order is that of the present step, to which the back key may have led. */
function addOrder(this: unknown, params: RequestParams): RequestParams {
  return Object.assign(params, opener?.call(this, params), openOrder());
}

/** Makes both widgets of the screen ask for the same order, also after a reload, when no hook names it. */
export function askForOneOrder(): void {
  const hook = VWEH.getHandler(detailsId, VWEC.EXTRA_PARAMS_HDLR);
  if (hook !== addOrder) opener = hook;
  VWEH.registerHandler(detailsId, VWEC.EXTRA_PARAMS_HDLR, addOrder);
  addToRequests(dispatchesId, openOrder);
}

function orderOfOpener(): unknown {
  const params: RequestParams = {};
  return Object.assign(params, opener?.(params)).orderNo;
}

/** Runs when the screen opens, to which the back key may have led. Returns whether it has an order. */
export function settleOrder(): boolean {
  askForOneOrder();
  const orderNo = history.state?.orderNo || orderOfOpener();
  if (orderNo) setGlobal('orderNo', orderNo);
  else if (!getGlobal('orderNo')) return false;
  keepInEntry({ orderNo: getGlobal('orderNo') });
  return true;
}
