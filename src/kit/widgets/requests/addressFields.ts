import type { RequestParams } from '#core/server/requestConfig';
import { systemPreferences } from '#metadata/preferences/preferences';

/** Anybody can write a link, so the address decides neither on the action nor on the layout that a request is for. */
const closedToAddress = [
  '__LISTVIEW_REQUEST',
  'PAGE_CODE_TYPE',
  'INPUT_ACTION',
  'PRODUCT_NAME',
  'INPUT_PRODUCT',
  'INPUT_SUB_PRODUCT',
  'INPUT_FUNCTION_CODE',
  'LAYOUT_ID',
  'WORKSPACE_ID',
  'forceCallbacks',
  'skipCSRF',
];

/** Returns the pairs of an address that a request may carry. */
export function addressFields(pairs: object = {}): RequestParams {
  const closed = [...closedToAddress, systemPreferences.getCSRFKeyName()];
  return Object.fromEntries(Object.entries(pairs).filter(([field]) => !closed.includes(field)));
}
