import type { RequestParams } from '#core/server/requestConfig';
import { preferences } from '#metadata/preferences/preferences';
import { isList } from '#workspace/widgets/viewTypes';
import { type ExportedList, gridExportFields } from '../../export/gridExportFields';

/** Returns the request for a list's part of its form's document. Any other view has none. */
export function formListRequest(list: ExportedList): RequestParams | undefined {
  const { md } = list;
  if (!isList(md.getViewType())) return undefined;
  const product = md.getViewMD()?.PRODUCT_CODE;
  return {
    ...gridExportFields('HTML', list),
    PRODUCT_NAME: product,
    INPUT_SUB_PRODUCT: product,
    IS_STREAM_ENABLED: 'N',
    ONLY_CONTENT: 'Y',
    CURRENCY_CD: preferences.getEquivalentCurrency(),
    WID_BUNDLE_KEY: 'common',
  };
}
