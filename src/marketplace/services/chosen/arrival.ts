import { MessageBus } from '#core/bus/messageBus';
import { Lifetime } from '#core/components/lifetime';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';
import { noticeIn } from '#kit/document/notices/noticeIn';
import { FailedLoad } from '#kit/widgets/failedLoad';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { widgets } from '#workspace/widgets/widgets';
import { type LocalContent, localAnswer } from '../../common/localAnswers/localAnswer';
import { leaveForOrder } from '../../common/orders/leaveForOrder';
import { addressValue } from '../../common/screens/addressValue';
import { ownText } from '../../common/values/ownText';
import { orderDetails } from '../../orders/record/orderDetails';
import type { OrderRecord } from '../../orders/record/orderRecord';
import { askView } from '../../orders/requests/requests';
import { serviceStore } from '../serviceStore';
import { currentSide } from '../sides';
import './arrival.css';
import { type ChosenService, chosenService, serviceFields, serviceOf } from './chosenService';
import { settleService } from './serviceOfStep';

type Pairs = Record<string, string> | undefined;

interface Arrival {
  /** The pairs of the address, a new object each time that the screen opens. */
  pairs: Pairs;
  hasService: boolean;
  end: Promise<ChosenService | undefined>;
}

let latest: Arrival | undefined;

const openingPairs = (): Pairs => vq.HashManager?.getOpeningPairs();

const isComplete = ({ item, consignee }: ChosenService) => Boolean(item && consignee);

const leaving = 'WORKSPACE_CHANGE';

/** Says that the screen could not be loaded. Resolves when the order can be requested again, or the user has left. */
function untilRetry(): Promise<void> {
  const notice = new Lifetime();
  const end = () => notice.end();
  MessageBus.subscribe(leaving, '', notice, end);
  notice.own(() => MessageBus.unsubscribe(leaving, '', notice));
  const place = $('<div class="zav-no-service">').insertAfter(partWithId('breadCrumb'));
  notice.own(() => place.remove());
  new FailedLoad(
    notice,
    noticeIn(() => place[0]),
    end,
  ).tell();
  return new Promise((resolve) => notice.own(resolve));
}

function tellMissing(text: string): void {
  $('<p class="no-data-alert zav-no-service">')
    .text(ownText(text))
    .insertAfter(partWithId('breadCrumb'));
}

/** Loads the service that the address names. Only the pairs of this address count, not those of earlier ones. */
async function fetchService(pairs: Pairs): Promise<ChosenService | undefined> {
  const [orderNo, itemId, consigneeId] = ['orderNo', 'itemId', 'consigneeId'].map((key) =>
    addressValue(key, pairs),
  );
  const isNamed = orderNo && itemId && consigneeId;
  const order = isNamed ? await askView('ORDER_SUM_FULL_VIEW', {}, { orderNo }) : {};
  if (!order) await untilRetry();
  // The user may have left the screen meanwhile.
  if (openingPairs() !== pairs) return undefined;
  if (!order) return fetchService(pairs);
  const service = serviceOf(order as OrderRecord, itemId, consigneeId);
  if (!isComplete(service)) {
    tellMissing('No service is chosen.');
    return undefined;
  }
  keepService(service);
  return service;
}

/** Stores the choice in the same members as the order's details do for the seller. */
function keepService({ order, item, consignee }: ChosenService): void {
  orderDetails.assignOrderDetails(order);
  serviceStore.SELECTED_ORDER = order;
  serviceStore.SELECTED_ORDER_ITEM_ID = String(item?.id);
  serviceStore.SELECTED_CONSIGNEE_ID = String(consignee?.qev_user_id);
  vq.zav.order_log_level = item?.log_level;
}

/** Updates the names too, since the screen may be about another service than the one chosen last. */
function keepNames({ item, consignee }: ChosenService): void {
  serviceStore.SELECTED_SERVICE_NAME = item?.title;
  serviceStore.SELECTED_CONSIGNEE_NAME = consignee?.shipping_address?.name;
}

const missingChoice = 'Choose a service first. It is among the details of its order.';

/** The screens about one service. On a screen of the server's own, its widgets stand beside others. */
const serviceScreens = [
  'LOG_DIARY_WS',
  'CONSUMABLE_IDENTITY_WS',
  'ZAV_SERVICE_INVOICE_DETAILS_WS',
  'ZAV_SERVICE_INVOICE_SUMMARY',
];

const isServiceScreen = (): boolean =>
  serviceScreens.includes(workspaceMetadata.getCurrentWorkspaceId() ?? '');

/**
 * The seller chooses a service in the order's details, and is sent back there without a choice. After another order
 * was opened, the back key may lead here with a service that the order doesn't have.
 */
function startSellersArrival(pairs: Pairs): Arrival {
  settleService();
  const service = chosenService();
  const hasService = service !== undefined && isComplete(service);
  if (hasService) keepNames(service);
  else if (isServiceScreen()) leaveForOrder(missingChoice);
  else tellMissing(missingChoice);
  return { pairs, hasService, end: Promise.resolve(hasService ? service : undefined) };
}

function startConsigneesArrival(pairs: Pairs): Arrival {
  const arrival: Arrival = {
    pairs,
    hasService: false,
    end: fetchService(pairs).then((service) => {
      arrival.hasService = Boolean(service);
      return service;
    }),
  };
  return arrival;
}

/** Returns the arrival of the open screen. All its widgets wait for the same one. */
function currentArrival(): Arrival {
  const pairs = openingPairs();
  if (!latest || latest.pairs !== pairs) {
    latest =
      currentSide() === 'Seller' ? startSellersArrival(pairs) : startConsigneesArrival(pairs);
  }
  return latest;
}

/**
 * Resolves with the service of the screen. If there is none, the user has been told so, or has been sent to the
 * order's details.
 */
export const arrivedService = (): Promise<ChosenService | undefined> => currentArrival().end;

/** Returns the fields by which the first requests of a screen name its service. They are made before the widget loads. */
export function arrivedFields(): ReturnType<typeof serviceFields> {
  currentArrival();
  return serviceFields();
}

/**
 * Keeps a widget empty until the service of its screen is known. Then it loads its records, from the device if there
 * is a source.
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
      // Until then only an empty frame would show.
      $(`[data-widgetid="${CSS.escape(widgetId)}"]`).toggle(Boolean(service));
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
