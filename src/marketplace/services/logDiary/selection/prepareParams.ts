/*
 * Builds the parameters of a request about service logs, but doesn't send it. The operation's name
 * selects a list of fields, the given ones get the names that the server uses, and
 * `orderViewRequest` puts them into the envelope of the view.
 */
import type { RequestParams } from '#core/server/requestConfig';
import { orderViewRequest } from '../../../orders/requests/envelopes';

/**
 * The keys also make up the type `Field`, so a new field must be added here before an operation
 * can list it.
 */
const fieldNames = {
  orderItemId: 'order_item_id',
  consigneeId: 'consignee_qev_id',
  billingCycleId: 'billing_cycle_id',
  consumer: 'consumer',
  aggregateCycleId: 'aggregate_cycle_id',
  start: 'start',
  noOfRecords: 'noOfRecords',
  serviceLogId: 'service_log_id',
  sellerEnteredData: 'seller_entered_data',
  consigneeApprovedData: 'consignee_approved_data',
  aggregateCycleSellerData: 'aggregate_cycle_seller_data',
  aggregateCycleConsigneeApprovedData: 'aggregate_cycle_consignee_approved_data',
};

type Field = keyof typeof fieldNames;

/** The fields that each operation can have. */
const fieldsOf: Record<string, Field[] | undefined> = {
  GET_BILLING_CYCLES: ['orderItemId', 'consigneeId'],
  GET_AGGREGATE_CYCLES: ['billingCycleId', 'consumer'],
  GET_LOG_CYCLES: ['aggregateCycleId', 'start', 'noOfRecords'],
  GET_TP_PARAMS: ['orderItemId'],
  UPDATE_SERVICE_LOGSHEET_SELLER_DATA: ['serviceLogId', 'sellerEnteredData'],
  UPDATE_SERVICE_AGGREGATE_CYCLE_CONSIGNEE_APPROVED_DATA: ['serviceLogId', 'consigneeApprovedData'],
  UPDATE_SERVICE_AGGREGATE_CYCLE_SELLER_DATA: ['aggregateCycleId', 'aggregateCycleSellerData'],
  UPDATE_SERVICE_AGGREGATE_CYCLE_CONSIGNEE_DATA: [
    'aggregateCycleId',
    'aggregateCycleConsigneeApprovedData',
  ],
};

export interface DiaryRequest extends Partial<Record<Field, string>> {
  apiName: string;
}

/** Returns the fields of a request. For an unknown operation there are none. */
export function prepareParams(request: DiaryRequest): RequestParams {
  const fields = fieldsOf[request.apiName];
  // Here even `LOG_API` is left out.
  if (!fields) return orderViewRequest('SERVICES_VIEW', {}, {});
  // Only undefined counts as not given, so a start of '0' or an empty text is still sent.
  const given = fields.filter((field) => request[field] !== undefined);
  return orderViewRequest(
    'SERVICES_VIEW',
    { LOG_API: request.apiName },
    Object.fromEntries(given.map((field) => [fieldNames[field], request[field]])),
  );
}
