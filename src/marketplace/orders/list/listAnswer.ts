import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import type { ListAnswer } from '#core/store/listAnswer';
import { readListAnswer } from '#core/store/listAnswer';
import { setNoDataResponse } from '../../common/lists/answers';
import { sumOf } from '../../common/values/sums';

interface AdditionalData {
  ADDL_LIST_CONFIG?: { PaymentEnabled?: string; LoggingEnabled?: string };
  /** The search box needs this, because it is drawn anew with the rows. */
  searchText?: unknown;
}

type OrdersAnswer = ListAnswer & { response: { value: { ADDITIONAL_DATA?: AdditionalData } } };

/** Each order gets its total number of pieces. */
function noRecordHandler(answer: ListAnswer): void {
  for (const order of readListAnswer(answer).records) {
    order.quantity = sumOf(order.order_items as Record<string, unknown>[], 'quantity');
  }
  setNoDataResponse(answer);
}

/** Prepares the answer of the server for the row templates. */
export function takeListAnswer(
  _widgetId: string,
  { FILTER1_FIELD, FILTER1_VALUE_TXT }: RequestParams,
  _networkState: unknown,
  answer: OrdersAnswer,
): void {
  const { value } = answer.response;
  value.ADDITIONAL_DATA ??= {};
  const { PaymentEnabled, LoggingEnabled } = value.ADDITIONAL_DATA.ADDL_LIST_CONFIG ?? {};
  vq.zav.paymentEnabled = PaymentEnabled === 'YES';
  vq.zav.LoggingEnabled = LoggingEnabled === 'YES';
  if (FILTER1_FIELD === 'contract_number') value.ADDITIONAL_DATA.searchText = FILTER1_VALUE_TXT;
  noRecordHandler(answer);
}
