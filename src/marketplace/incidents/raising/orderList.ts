import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { getValueForKey } from '../../common/session/settings';
import { userDetails } from '../../common/session/userDetails';
import { postFields } from '../workspace/list/listFields';

/** Requests the orders on which the user can raise an incident. The device doesn't have them. */
function askForOrders(_id: string, params: RequestParams, _network: unknown, goOn: () => void) {
  const isBuyer = userDetails.getUserType().toLowerCase() === 'buyer';
  Object.assign(params, isBuyer && postFields(vq.zav), {
    get_order: 'Y',
    VERSION: getValueForKey('incVersion'),
  });
  goOn();
}

// The form for a new incident opens this list in a window, where it raises no other events.
VWEH.registerHandler('INC_FETCH_ORDERS_APP', VWEC.BEFORE_DATA_LOAD, askForOrders);
