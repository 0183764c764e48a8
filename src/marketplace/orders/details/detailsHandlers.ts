import { MessageBus } from '#core/bus/messageBus';
import { Lifetime } from '#core/components/lifetime';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { readListAnswer } from '#core/store/listAnswer';
import type { LayoutContainerConfig } from '#workspace/contract/containers';
import { handleCellTaps } from '../../common/lists/tapHandlers';
import { leaveForOrder } from '../../common/orders/leaveForOrder';
import '../../common/orders/summaryTemplate';
import { isPhone } from '../../common/screens/isPhone';
import '../../common/screens/trackingBars';
import { zav } from '../../common/zav';
import '../controls/detailToggles';
import { bindGuaranteeControls } from '../guarantee/guaranteeControls';
import { orderDetails } from '../record/orderDetails';
import type { OrderRecord } from '../record/orderRecord';
import { dataStore } from '../record/screenStore';
import { bindControls } from './controls';
import { forgetPickedDays, offerDeliveryDays } from './delivery/deliveryDate';
import { openProof } from './delivery/dispatchForms';
import './delivery/proofOfDelivery';
import { type DetailsApp, detailsId, dispatchesId } from './detailsApp';
import { askForOneOrder, settleOrder } from './openedOrder';
import { offerStartDays } from './serviceStart';
import { keepTab } from './tabs/keepTab';
import { joinTabs } from './tabs/phoneTabs';
import './templates/orderTemplates';
import { showTrail } from './trail';

/** An answer without an order leaves the earlier order selected. */
function takeOrder(
  _widgetId: string,
  _request: unknown,
  _networkState: unknown,
  answer: unknown,
): void {
  const record = readListAnswer(answer).records[0] as OrderRecord | undefined;
  if (!record) return;
  orderDetails.assignOrderDetails(record);
  record.LoggingEnabled = vq.zav.LoggingEnabled as boolean | undefined;
  dataStore.SELECTED_ORDER = record;
}

/** The lifetime of each drawing, which ends with the next one of the same widget, or with the widget. */
const drawings = new WeakMap<DetailsApp, Lifetime>();

function startDrawing(app: DetailsApp): Lifetime {
  const last = drawings.get(app);
  if (last) last.end();
  else {
    app.own(() => drawings.get(app)?.end());
    app.own(forgetPickedDays);
  }
  const drawing = new Lifetime();
  drawings.set(app, drawing);
  return drawing;
}

function prepareScreen(this: DetailsApp, { elem }: { elem: HTMLElement }): void {
  const drawing = startDrawing(this);
  offerStartDays(elem);
  offerDeliveryDays(elem);
  zav.enableWowShipmentTracking();
  zav.enableProductDetailsToggle.call(this);
  bindControls(elem);
  bindGuaranteeControls(elem);
  showTrail(drawing);
  if (isPhone()) joinTabs(drawing, elem);
  keepTab(this, drawing, elem);
}

/** The side bar also leads here when no order was opened yet. */
MessageBus.subscribe(
  'LAYOUT_CHANGE',
  'orderDetails',
  undefined,
  (workspace: LayoutContainerConfig) => {
    if (workspace.WORKSPACE_ID !== 'ORDER_SUMMARY') return;
    if (!settleOrder()) leaveForOrder('Choose an order first.');
  },
);

VWEH.registerHandler(detailsId, VWEC.AFTER_DATA_LOAD, takeOrder);
VWEH.registerHandler(detailsId, VWEC.AFTER_TEMPLATE_LOAD, prepareScreen);
handleCellTaps(dispatchesId, openProof);
VWEH.registerHandler(dispatchesId, VWEC.DRILL_DOWN, openProof);

askForOneOrder();
