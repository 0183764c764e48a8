import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { request } from '../../toolkit/requests/request';

declare global {
  interface VqJsutil {
    executeClearEhCacheHandler: typeof executeClearEhCacheHandler;
  }
}

/** Lets the server drop its cache for a widget. The user doesn't have to wait for this. */
function executeClearEhCacheHandler(params: RequestParams): void {
  request({ params: { ...params, IGNORE_MASKING: 'Y' } });
}

/** Clears the records of a view that the server has cached for the life of the widget. */
export function clearInstanceCache(widgetId: string, view: ViewMetadata): void {
  if (view.FLD_IS_DATA_CACHED !== 'Y' || view.FLD_DATA_CACHE_SCOPE !== 'INSTANCE') return;
  vq.jsutil.executeClearEhCacheHandler({
    INPUT_ACTION: 'CLEAR_EHCACHE_DATA_ACTION',
    PRODUCT_NAME: view.PRODUCT_CODE,
    INPUT_SUB_PRODUCT: view.SUB_PRODUCT_CODE,
    INPUT_FUNCTION_CODE: view.FUNCTION_CODE,
    WIDGET_ID: widgetId,
    VIEW_ID: view.VIEW_ID,
    PAGE_CODE_TYPE: 'VDF_CODE',
  });
}

Object.assign(vq.jsutil, { executeClearEhCacheHandler });
