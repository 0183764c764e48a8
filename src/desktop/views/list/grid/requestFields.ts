/*
 * Builds the parameters that tell the server which list is asking: its widget, view and function,
 * and the layout and workspace that are current when it is called.
 */
import type { RequestParams } from '#core/server/requestConfig';
import { dataAction } from '#kit/widgets/widgetRequest';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { ListGridSettings } from './listGridTypes';

type Source = Pick<
  ListGridSettings,
  'view_id' | 'productCode' | 'subProductCode' | 'functionCode'
> & { widgetId: string };

/** Returns the fields of every request of a list. The store adds the filters and the currency. */
export function baseFields(source: Source): RequestParams {
  // INPUT_PRODUCT is taken out of the action here, so it doesn't go along with the request.
  const { INPUT_PRODUCT: _, ...action } = dataAction({
    PRODUCT_CODE: source.productCode,
    SUB_PRODUCT_CODE: source.subProductCode,
    FUNCTION_CODE: source.functionCode,
  });
  // Order matters: a field below the spread wins over one of the same name in it.
  return {
    __LISTVIEW_REQUEST: 'Y',
    ...action,
    WIDGET_ID: source.widgetId,
    VIEW_ID: source.view_id,
    LAYOUT_ID: workspaceMetadata.getCurrentLayoutId(),
    WORKSPACE_ID: workspaceMetadata.getCurrentWorkspaceId(),
    forceCallbacks: true,
  };
}
