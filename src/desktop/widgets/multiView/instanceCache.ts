import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { request } from '../../toolkit/requests/request';

declare global {
  interface VqJsutil {
    executeClearEhCacheHandler: typeof executeClearEhCacheHandler;
  }
}

/** The server drops what it keeps for a widget. The user doesn't wait for that. */
function executeClearEhCacheHandler(params: RequestParams): void {
  request({ params: { ...params, IGNORE_MASKING: 'Y' } });
}

/** The server may keep the records of a view for as long as the widget stands. */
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
