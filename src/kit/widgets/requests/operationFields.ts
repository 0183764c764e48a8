/**
 * With one of these fields, a request for the data of a widget asks for an operation instead, which may book something.
 * The last one does so by being there, and the others name the operation. No link can set them.
 */
export const operationFields = [
  'CONSUMABLE_API',
  'EPBGOrgAPI',
  'LOG_API',
  'ORDER_ACTION_API',
  'PAYMENT_API',
  'UPDATE_SERVICE_START_DATE',
] as const;

/** The field with which a request asks for an operation, as in `{ PAYMENT_API: 'GET_TAX_PERCENTAGE' }`. */
export type Operation = { [Field in (typeof operationFields)[number]]?: string };
