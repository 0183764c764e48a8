/*
 * Connects the order summary of the invoicing screen to the record and to the invoice form, by
 * handlers that are registered on import. A loaded answer passes through withOrder to takeOrder,
 * which either holds the order or just prepares it. After a drawing bindSummary adds the clicks,
 * and a click on a shipment sets the target and brings up the form.
 */
import type { Owner } from '#core/components/lifetime';
import { showDialog } from '#core/dialogs/dialog';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { readListAnswer } from '#core/store/listAnswer';
import { bundleMarkup } from '#core/texts/bundleText';
import { listen } from '#kit/document/listen';
import { setGlobal } from '../../../common/session/sessionValues';
import { ownText } from '../../../common/values/ownText';
import { showTrail } from '../../details/trail';
import { orderDetails } from '../../record/orderDetails';
import type { OrderRecord } from '../../record/orderRecord';
import { prepareOrder } from '../../record/prepareOrder';
import { dataStore } from '../../record/screenStore';
import { showHideApp } from '../launch/invoiceScreen';
import { getInvoiceTarget, setInvoiceTarget, settleInvoiceTarget } from '../launch/invoiceTarget';
import '../../details/parts/helpers';
import '../../../common/styles/screenParts';
import './order_summary.vqtpl';
import './summary.css';

const summaryId = 'ORDER_SUMMARY_APP';

type DataHandler = (
  widgetId: string,
  request: unknown,
  networkState: unknown,
  answer: unknown,
) => void;

/**
 * Passes on the first record of the answer. An answer without records changes nothing, so an order
 * that is held already stays.
 */
const withOrder =
  (take: (order: OrderRecord) => void): DataHandler =>
  (_widgetId, _request, _networkState, answer) => {
    const [order] = readListAnswer<OrderRecord>(answer).records;
    if (order) take(order);
  };

/** For a launch without a shipment, only the summary has loaded the order. */
function takeOrder(order: OrderRecord): void {
  // With a shipment chosen, the held order stays the one in use. This copy is only prepared, so
  // that the summary can be drawn from it.
  if (getInvoiceTarget()?.shippingId) {
    prepareOrder(order);
    return;
  }
  orderDetails.assignOrderDetails(order);
  dataStore.SELECTED_ORDER = order;
  setGlobal('orderNo', order.number);
}

/**
 * The target has to be set before showHideApp, which starts the form: the form's request takes its
 * three ids from the target.
 */
function addShipment({ dataset }: HTMLElement): void {
  const { orderNo = '', consigneeId = '', shipmentId = '' } = dataset;
  orderDetails.setSelectedShippment(consigneeId, shipmentId);
  setInvoiceTarget({ orderNo, consigneeId, shippingId: shipmentId });
  settleInvoiceTarget();
  showHideApp(true);
}

function showTerms(): void {
  showDialog({
    dialogType: 'MESSAGE',
    dialogStyle: 'OK',
    modalId: 'myModallist',
    title: ownText('Terms & Conditions'),
    message: bundleMarkup('fulfilment', 'TERMS_TEXT'),
  });
}

/** Adds the handlers for the summary's controls, and again after each drawing. */
function bindSummary(this: Owner, { elem }: { elem: HTMLElement }): void {
  listen(this, elem, 'click', '.processid', ({ currentTarget }) => addShipment(currentTarget));
  listen(this, elem, 'click', '[data-item-id="termsLink"]', (event) => {
    event.preventDefault();
    showTerms();
  });
  showTrail(this);
}

VWEH.registerHandler(summaryId, VWEC.AFTER_DATA_LOAD, withOrder(takeOrder));
VWEH.registerHandler(summaryId, VWEC.WIDGET_RENDERED, bindSummary);
// The frame shows the shipment's order, which has been loaded already.
VWEH.registerHandler('INVOICE_TEMPLATE_APP', VWEC.AFTER_DATA_LOAD, withOrder(prepareOrder));
