/*
 * Builds the parameters of the requests that save a view, save it as a new one or delete it, but
 * sends nothing itself. One helper adds the action and the ids of the widget and the view to each
 * request. The two that save also carry the encoded fields and the id of the system view.
 */
import type { RequestParams } from '#core/server/requestConfig';
import { encode } from '#core/values/encoding';
import { preferences } from '#metadata/preferences/preferences';
import type { PreferencesSettings, ViewFields } from '../preferencesTypes';

/**
 * The additional parameters are spread last, so they would replace a common one of the same name.
 */
const change = (
  { currWidget, vMetaData }: PreferencesSettings,
  INPUT_ACTION: string,
  more: RequestParams = {},
): RequestParams => ({
  INPUT_ACTION,
  PAGE_CODE_TYPE: 'VDF_CODE',
  PRODUCT_NAME: 'VARNEL',
  INPUT_FUNCTION_CODE: 'VSBLTY',
  INPUT_SUB_PRODUCT: 'VARNEL',
  WIDGET_ID: currWidget,
  VIEW_ID: vMetaData.VIEW_MD.VIEW_ID,
  __LISTVIEW_REQUEST: 'Y',
  ...more,
});

const settings = ({ vMetaData }: PreferencesSettings, fields: ViewFields): RequestParams => ({
  JSON_DATA: encode(fields),
  JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
  PARENT_VIEW_ID: vMetaData.VIEW_MD.SYSTEM_VIEW_ID,
});

/** Each returns the fields of a request that changes the view in the window. */
export const preferencesRequests = {
  // Only this request carries the version of the view as it was loaded.
  save: (window: PreferencesSettings, fields: ViewFields): RequestParams =>
    change(window, 'PREF_SAVE_ACTION', {
      ...settings(window, fields),
      VERSION: window.vMetaData.VIEW_MD.VERSION,
    }),

  /** The new view is made from the one in the window. */
  saveNew(window: PreferencesSettings, fields: ViewFields): RequestParams {
    const { PRODUCT_CODE, SUB_PRODUCT_CODE } = window.vMetaData.VIEW_MD;
    return change(window, 'PREF_SAVE_NEW_ACTION', {
      ...settings(window, fields),
      INPUT_PRODUCT: 'VARNEL',
      INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
      VDEF_PRODUCT: PRODUCT_CODE,
      VDEF_SUBPRODUCT: SUB_PRODUCT_CODE,
    });
  },

  remove: (window: PreferencesSettings): RequestParams => change(window, 'PREF_DELETE_ACTION'),
};
