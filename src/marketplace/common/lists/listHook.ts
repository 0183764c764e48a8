import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import { applyDynamicFilter, type FilterDescription } from './filterFields';

/**
 * From now on the list asks with these filters, until others are set. Only its first request names the
 * page: later ones may find fewer records, and the user turns the pages.
 */
export function setListHook(
  widgetId: string,
  filters: () => FilterDescription[],
  currentPage?: unknown,
): void {
  let page = currentPage;
  VWEH.registerHandler(widgetId, VWEC.EXTRA_PARAMS_HDLR, (params: RequestParams) => {
    if (page) params.currentPage = page;
    page = undefined;
    return applyDynamicFilter(params, filters());
  });
}
