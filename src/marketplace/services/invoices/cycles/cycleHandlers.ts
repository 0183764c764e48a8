/*
 * Connects the list of billing cycles to its requests and clicks. The request gets the order item
 * and consignee of the arrival, the answer is turned into rows before they are drawn, and the
 * drawn list gets its click handler. The cycles also stay in `serviceStore`, where the invoice
 * form later looks up the one it bills.
 */
import type { Owner } from '#core/components/lifetime';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { ListAnswer } from '#core/store/listAnswer';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import type { Operation } from '#kit/widgets/requests/operationFields';
import { widgets } from '#workspace/widgets/widgets';
import { addToRequests } from '../../../common/lists/requestFields';
import { guardTaps } from '../../../common/screens/tapGuard';
import '../../../common/styles/listRows.css';
import '../../../common/styles/values.css';
import '../../../common/templateHelpers/helpers';
import type { DrawnRow } from '../../../orders/list/listApp';
import { readViewAnswer } from '../../../orders/requests/answers';
import { arrivedFields, loadOnArrival } from '../../chosen/arrival';
import { serviceStore } from '../../serviceStore';
import { moveTrail } from '../../trail/serviceTrail';
import './cycles.css';
import { cycleRows } from './cycleRows';
import { openInvoiceForm } from './openInvoiceForm';
import './View_Service_Invoice_Details_Template.vqtpl';

const listId = 'ZAV_SERVICE_INVOICE_DETAILS_APP';

const cyclesOperation: Operation = { LOG_API: 'GET_BILLING_CYCLES' };

function askForCycles() {
  const { order_item_id, consignee_qev_id } = arrivedFields();
  return { ...cyclesOperation, order_item_id, consignee_qev_id };
}

function takeCycles(_id: string, _request: unknown, _network: unknown, answer: ListAnswer): void {
  const { cycles, rows } = cycleRows(readViewAnswer(answer), serviceStore);
  // A refusal gives an empty list here, so the cycles of an earlier service don't stay behind.
  serviceStore.billingCycles = cycles;
  answer.response.value.ALL_RECORDS = rows;
}

const reload = () => widgets.getWidget(listId)?.refresh();

function bindList(this: Owner, { elem, isLastRecord }: DrawnRow): void {
  if (!isLastRecord) return;
  moveTrail(this, elem, 'InvoiceDetails_bread_crumb');
  // Removing the earlier handler first keeps a redrawn list from opening the form twice for one
  // click.
  const list = $(elem).off('.invoicing');
  // The guard gets the buttons of all rows, so a tap on another cycle is ignored while the first
  // request runs.
  listen(pageOwner, list, 'click.invoicing', '.clsServiceGeninvoice', ({ currentTarget }) =>
    guardTaps(list.find('.clsServiceGeninvoice'), () => openInvoiceForm(currentTarget, reload)),
  );
}

loadOnArrival(listId);
addToRequests(listId, askForCycles);
VWEH.registerHandler(listId, VWEC.AFTER_DATA_LOAD, takeCycles);
VWEH.registerHandler(listId, VWEC.AFTER_TEMPLATE_LOAD, bindList);
