import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import { isObject } from '#core/values/kinds';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { WebView } from './webView';

/** Both hold further fields. Views differ in which of them decides on a field that both hold. */
export type Decider = 'address' | 'businessCode';

/** Returns what every view sends. */
export const fixedFields = (view: WebView): RequestParams => ({
  __LISTVIEW_REQUEST: 'Y',
  PAGE_CODE_TYPE: 'VDF_CODE',
  INPUT_ACTION: 'INIT_DATA_ACTION',
  PRODUCT_NAME: 'VARNEL',
  INPUT_FUNCTION_CODE: 'VSBLTY',
  INPUT_SUB_PRODUCT: 'VARNEL',
  WIDGET_ID: view.WIDGET_ID,
  VIEW_ID: view.md.getViewId(),
  LAYOUT_ID: view.LAYOUT_ID ?? workspaceMetadata.getCurrentLayoutId(),
  WORKSPACE_ID: workspaceMetadata.getCurrentWorkspaceId(),
  forceCallbacks: true,
});

/** Anybody can write a link, so the address decides neither on the action nor on the place that a request is for. */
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

/** Returns the fields of the address that a request may carry. */
export function addressFields(uData: object = {}): RequestParams {
  const closed = [...closedToAddress, systemPreferences.getCSRFKeyName()];
  return Object.fromEntries(Object.entries(uData).filter(([field]) => !closed.includes(field)));
}

/** Business code fills the record that it gets, or returns one. The first that answers decides. */
export function businessFields(view: WebView): RequestParams {
  const fields: RequestParams = {};
  const answers = view.viewConf.raiseEvent(VWEC.EXTRA_PARAMS_HDLR, fields);
  return Object.assign(fields, ...answers.filter(isObject).reverse());
}

/** Returns what a view sends to get its records. */
export function viewRequest(view: WebView, decider: Decider): RequestParams {
  const ofAddress = addressFields(view.uData);
  const ofBusinessCode = businessFields(view);
  return decider === 'address'
    ? { ...fixedFields(view), ...ofBusinessCode, ...ofAddress }
    : { ...fixedFields(view), ...ofAddress, ...ofBusinessCode };
}
