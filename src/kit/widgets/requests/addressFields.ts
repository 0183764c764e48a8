import type { RequestParams } from '#core/server/requestConfig';
import { systemPreferences } from '#metadata/preferences/preferences';
import { operationFields } from './operationFields';

/** These fields decide on the action, on its steps, or on how the server reads the request. */
const ofRequest = [
  'INPUT_ACTION',
  'PAGE_CODE_TYPE',
  'PRODUCT_NAME',
  'INPUT_PRODUCT',
  'INPUT_SUB_PRODUCT',
  'INPUT_FUNCTION_CODE',
  'ACTION',
  'CHART_ACTION_CODE',
  'REQUEST_TYPE',
  'INPUT_MODE',
  'INPUT_TXN_STATUS',
  'JSON_TO_HASH_MAP_SUPPORT_FLAG',
  'LAYOUT_ID',
  'WORKSPACE_ID',
  '__LISTVIEW_REQUEST',
  '__FRAMEWORK_REQUEST',
  '__PIGGYBACKREQUEST',
  'forceCallbacks',
  'skipCSRF',
];

/**
 * Returns the pairs of an address that a request may carry. Anybody can write a link, so it only chooses what is shown,
 * and never what the server does.
 */
export function addressFields(pairs: object = {}): RequestParams {
  const closed = new Set(
    [...ofRequest, ...operationFields, systemPreferences.getCSRFKeyName()].map(capitals),
  );
  // Server scripts may name their operations in further fields, which end like ours.
  const isOpen = (name: string) => !closed.has(name) && !name.endsWith('API');
  return Object.fromEntries(
    Object.entries(pairs).filter(([name]) => isPlain(name) && isOpen(capitals(name))),
  );
}

const capitals = (name: string): string => name.toUpperCase();

/** A server may read any other name, such as "LOG_API[]", as that of a closed field. */
const isPlain = (name: string): boolean => /^\w+$/.test(name);
