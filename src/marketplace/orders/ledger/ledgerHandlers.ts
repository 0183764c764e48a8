/*
 * Sets up two lists, the ledger and the challans, which share one way of asking and unpacking.
 * Requests gain the operation and the organisation's id, and each answer is unwrapped by
 * `ledgerRows` before the rows are drawn. The challan list also gets pay buttons, which hand the
 * order's number and value to `ProceedChallanPayment`.
 */
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { type ListAnswer, readListAnswer } from '#core/store/listAnswer';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import type { Operation } from '#kit/widgets/requests/operationFields';
import { addToRequests } from '../../common/lists/requestFields';
import { showError } from '../../common/screens/dialogBox';
import { guardTaps } from '../../common/screens/tapGuard';
import { userDetails } from '../../common/session/userDetails';
import '../../common/templateHelpers/helpers';
import '../../common/styles/listRows.css';
import '../../common/styles/screenParts';
import type { DrawnRow } from '../list/listApp';
import './EBGChallanTemplate.vqtpl';
import './EBGSellerOrdersTemplate.vqtpl';
import { challanList, challanRows, ledgerList } from './ids';
import './ledger.css';
import { ledgerRows } from './ledgerRows';
import { ProceedChallanPayment } from './payChallan';

/** Fills a list with the records of the seller's organisation under its bank guarantee. */
function fillList(widgetId: string, operation: Operation, rowsName: string): void {
  // The id is read when this callback runs, not when the module loads.
  addToRequests(widgetId, () => ({ ...operation, organization_id: userDetails.getPrimaryOrgId() }));

  const takeAnswer = (_id: string, _request: unknown, _state: unknown, answer: ListAnswer) => {
    const found = ledgerRows(readListAnswer(answer).records, rowsName);
    // Without a SUCCESS or FAIL code in the first record, the records stay as they came.
    if (!found) return;
    // A refusal also puts the `noData` row here, so the wrapper record itself is never drawn as a
    // row.
    answer.response.value.ALL_RECORDS = found.records;
    if (found.refusal) showError(found.refusal);
  };
  VWEH.registerHandler(widgetId, VWEC.AFTER_DATA_LOAD, takeAnswer);
}

function bindPayButtons({ elem, isLastRecord }: DrawnRow): void {
  if (!isLastRecord) return;
  // Removes the handlers of an earlier drawing. Otherwise one tap would start the payment several
  // times.
  const list = $(elem).off('.challans');
  listen(pageOwner, list, 'click.challans', '.ebg-challan-payment-btn', ({ currentTarget }) => {
    const { orderNo = '', totalValue } = currentTarget.dataset;
    guardTaps(list.find('.ebg-challan-payment-btn'), () =>
      ProceedChallanPayment(orderNo, totalValue),
    );
  });
}

fillList(ledgerList, { EPBGOrgAPI: 'GET_LEDGER_DETAILS_OF_SELLER' }, 'ledger_details');
fillList(challanList, { EPBGOrgAPI: 'GET_CHALLAN_BY_ORGANIZATION_ID' }, challanRows);
VWEH.registerHandler(challanList, VWEC.AFTER_TEMPLATE_LOAD, bindPayButtons);
