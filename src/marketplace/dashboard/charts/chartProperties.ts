import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { listValueIn } from '#core/store/listAnswer';
import { isObject } from '#core/values/kinds';

/** An answer without chart properties stays as it is, so its chart shows the default text. */
export function setChartProperties(widgetId: string, properties: object): void {
  VWEH.registerHandler(
    widgetId,
    VWEC.AFTER_DATA_LOAD,
    (_id: string, _params: unknown, _network: unknown, answer: unknown) => {
      const { chartProperties } = listValueIn(answer).ADDITIONAL_DATA || {};
      if (isObject(chartProperties)) Object.assign(chartProperties, properties);
    },
  );
}
