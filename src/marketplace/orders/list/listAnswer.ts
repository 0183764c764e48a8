import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { type ListAnswer, listValueIn, readListAnswer } from '#core/store/listAnswer';
import { setNoDataResponse } from '../../common/lists/answers';
import { publishOperations } from '../../common/publishOperations';
import { decodeForTemplates } from '../../common/values/decodeTexts';
import { sumOfField } from '../../common/values/sums';
import { stageIn } from './stageFilter';

interface AdditionalData {
  ADDL_LIST_CONFIG?: { PaymentEnabled?: string; LoggingEnabled?: string };
  /** The search box gets its text from this, because it is drawn anew with the rows. */
  searchText?: unknown;
  /** The drop-down gets this, since the stage that was chosen last may be that of another list on the page. */
  stage?: unknown;
  TOTAL_NUM_RECORDS?: string | number;
}

/** Adds the total quantity to each order, and decodes its names. */
const { noRecordHandler } = publishOperations({
  noRecordHandler(answer: ListAnswer): void {
    for (const order of readListAnswer(answer).records) {
      decodeForTemplates(order);
      order.quantity = sumOfField(order.order_items, 'quantity');
    }
    setNoDataResponse(answer);
  },
});

/** Prepares the answer of the server for the row templates. */
export function takeListAnswer(
  _widgetId: string,
  params: RequestParams,
  _networkState: unknown,
  answer: ListAnswer,
): void {
  const value = listValueIn(answer);
  // The server may write the empty text for no data.
  value.ADDITIONAL_DATA ||= {};
  const additionalData: AdditionalData = value.ADDITIONAL_DATA;
  const { PaymentEnabled, LoggingEnabled } = additionalData.ADDL_LIST_CONFIG ?? {};
  vq.zav.paymentEnabled = PaymentEnabled === 'YES';
  vq.zav.LoggingEnabled = LoggingEnabled === 'YES';
  const { FILTER1_FIELD, FILTER1_VALUE_TXT } = params;
  if (FILTER1_FIELD === 'contract_number') additionalData.searchText = FILTER1_VALUE_TXT;
  additionalData.stage = stageIn(params);
  // The head of the list shows this number, which the server may leave out.
  additionalData.TOTAL_NUM_RECORDS ||= readListAnswer(answer).records.length;
  noRecordHandler(answer);
}
