import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { isUserAllowed } from './userCheck';

const summary = {
  workspaceId: 'ORDER_SUMMARY',
  layoutId: 'ORDER_SUMMARY_SWS',
  widgetId: 'ORDER_SUM_FULL_APP',
};

/** Opens an order's summary for a user who may see it. The summary asks for the last order opened. */
export function openOrder(orderNo: string): void {
  if (!isUserAllowed()) return;
  VWEH.registerHandler(summary.widgetId, VWEC.EXTRA_PARAMS_HDLR, (request: object) =>
    Object.assign(request, { orderNo }),
  );
  vq.launch?.(summary);
}

const launchOrderDetails = ({ dataset }: HTMLElement): void => openOrder(dataset.orderNo ?? '');

Object.assign(globalThis, { launchOrderDetails });
