import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { widgets } from '#workspace/widgets/widgets';
import { type LocalContent, localAnswer } from '../../common/localAnswers/localAnswer';
import { leaveForOrder } from '../../common/orders/leaveForOrder';
import { addressValue } from '../../common/screens/addressValue';
import { orderDetails } from '../../orders/record/orderDetails';
import type { OrderRecord } from '../../orders/record/orderRecord';
import { askView } from '../../orders/requests/requests';
import { serviceStore } from '../serviceStore';
import { currentSide } from '../sides';
import { type ChosenService, chosenService } from './chosenService';

interface Arrival {
  /** The address pairs of the screen, which tell one opening from the next. */
  pairs: object | undefined;
  hasService: boolean;
  end: Promise<ChosenService | undefined>;
}

let latest: Arrival | undefined;

/** The seller comes from the order's details, which have stored the choice. */
async function findSellerService(): Promise<ChosenService | undefined> {
  const service = chosenService();
  if (!service) leaveForOrder();
  return service;
}

/** Keeps the order like its details do, with the service and the consignee that the address names. */
async function fetchConsigneeService(): Promise<ChosenService | undefined> {
  const [orderNo, itemId, consigneeId] = ['orderNo', 'itemId', 'consigneeId'].map(addressValue);
  const isNamed = orderNo && itemId && consigneeId;
  const order = isNamed ? await askView('ORDER_SUM_FULL_VIEW', { orderNo }) : undefined;
  if (order?.number) {
    orderDetails.assignOrderDetails(order as OrderRecord);
    serviceStore.SELECTED_ORDER = order as OrderRecord;
    serviceStore.SELECTED_ORDER_ITEM_ID = itemId;
    serviceStore.SELECTED_CONSIGNEE_ID = consigneeId;
    const service = chosenService();
    vq.zav.order_log_level = service?.item?.log_level;
    if (service?.item && service.consignee) return service;
  }
  $('<p class="no-data-alert">').text('No service is chosen.').prependTo('#workspaceContainer');
  return undefined;
}

function startArrival(pairs: object | undefined): Arrival {
  if (currentSide() === 'Seller') {
    return { pairs, hasService: Boolean(chosenService()), end: findSellerService() };
  }
  const end = fetchConsigneeService();
  const arrival: Arrival = { pairs, hasService: false, end };
  void end.then((service) => {
    arrival.hasService = Boolean(service);
  });
  return arrival;
}

/** Every opening of such a screen has one arrival, for which all its widgets wait. */
function currentArrival(): Arrival {
  const pairs = vq.HashManager?.getOpeningPairs();
  if (!latest || latest.pairs !== pairs) latest = startArrival(pairs);
  return latest;
}

/**
 * Resolves with the service that the screen is about. If there is none, the user has been told so, or is on
 * the way to the order's details.
 */
export const arrivedService = (): Promise<ChosenService | undefined> => currentArrival().end;

/**
 * Lets a widget neither ask for records nor show any until its screen's service is known. Then it loads
 * its records, from the device if there is a source.
 */
export function loadOnArrival(
  widgetId: string,
  source?: (service: ChosenService) => LocalContent,
): void {
  VWEH.registerHandler(
    widgetId,
    VWEC.BEFORE_DATA_LOAD,
    (_id: string, _params: unknown, _network: unknown, answer: (local?: object) => void) => {
      const { hasService, end } = currentArrival();
      const service = hasService && chosenService();
      if (service) {
        answer(source && localAnswer(source(service)));
        return;
      }
      answer(localAnswer({ records: [], dataMerge: false }));
      void end.then((arrived) => {
        if (arrived) widgets.getWidget(widgetId)?.refresh();
      });
    },
  );
}
