import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';

/**
 * Adds these fields to the widget's requests until others are set. A form gets them as its extra parameters. A
 * function is called anew for each request.
 */
export function addToRequests(widgetId: string, fields: object | (() => object)): void {
  VWEH.registerHandler(widgetId, VWEC.EXTRA_PARAMS_HDLR, (params: RequestParams) =>
    Object.assign(params, typeof fields === 'function' ? fields() : fields),
  );
}
