import type { RequestingView } from '#kit/widgets/requests/viewRequest';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { ViewSettings } from '../view';

type Codes = Pick<ViewSettings, 'productCode' | 'subProductCode' | 'functionCode'>;

/** Returns the codes that a view was built with under their names in the metadata. */
export const codesOf = ({ productCode, subProductCode, functionCode }: Codes): ViewMetadata => ({
  PRODUCT_CODE: productCode,
  SUB_PRODUCT_CODE: subProductCode,
  FUNCTION_CODE: functionCode,
});

type Source = Codes & Pick<ViewSettings, 'widgetId' | 'viewConf' | 'mvConf' | 'mvh'>;

/** Returns what a view without a grid gives for its request. The widget adds to each request anew. */
export const requestSource = (view: Source): RequestingView => ({
  widgetId: view.widgetId,
  viewMd: { ...view.viewConf.VIEW_MD, ...codesOf(view) },
  extraParamsHandler: view.mvConf.extraParamsHandler,
  scope: view.mvConf,
  mvh: view.mvh,
});
