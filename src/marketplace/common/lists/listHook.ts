import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import { applyDynamicFilter, type FilterDescription } from './filterFields';

/**
 * The next request of the list asks for this page. Later requests don't, since the user may have turned the page by
 * then.
 */
export function askForPage(widgetId: string, currentPage: unknown): void {
  const hook = VWEH.getHandler(widgetId, VWEC.EXTRA_PARAMS_HDLR);
  VWEH.registerHandler(widgetId, VWEC.EXTRA_PARAMS_HDLR, (params: RequestParams) => {
    VWEH.registerHandler(widgetId, VWEC.EXTRA_PARAMS_HDLR, hook);
    Object.assign(params, { currentPage });
    return hook?.(params);
  });
}

/** Makes the list send these filters until others are set. */
export function setListHook(
  widgetId: string,
  filters: () => FilterDescription[],
  currentPage?: unknown,
): void {
  VWEH.registerHandler(widgetId, VWEC.EXTRA_PARAMS_HDLR, (params: RequestParams) =>
    applyDynamicFilter(params, filters()),
  );
  if (currentPage) askForPage(widgetId, currentPage);
}
