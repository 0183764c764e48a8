import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { ListAnswer } from '#core/store/listAnswer';
import { setNoDataResponse } from '../../common/lists/answers';
import '../../common/styles/values.css';
import './newOrders.css';
import './view-order.vqtpl';

/** Without new orders, the dashboard shows a greeting. */
VWEH.registerHandler(
  'NEW_ORDERS_APP',
  VWEC.AFTER_DATA_LOAD,
  (_id: string, _params: unknown, _network: unknown, answer: ListAnswer) =>
    setNoDataResponse(answer),
);
