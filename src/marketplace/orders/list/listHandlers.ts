import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import '../../common/styles/values.css';
import { afterTemplateLoadHandler } from './afterTemplateLoad';
import { takeListAnswer } from './listAnswer';
import { setFirstHook } from './listFilters';
import { startList } from './listStart';
import './orderCard.css';
import './orderList.css';
import './stageBar.css';

/** Goods and services have a list each. Only one of them is on the screen. */
for (const widgetId of ['ORDERS_APP', 'SERVICES_APP']) {
  setFirstHook(widgetId);
  VWEH.registerHandler(widgetId, VWEC.INIT_APP, startList);
  VWEH.registerHandler(widgetId, VWEC.AFTER_DATA_LOAD, takeListAnswer);
  VWEH.registerHandler(widgetId, VWEC.AFTER_TEMPLATE_LOAD, afterTemplateLoadHandler);
}
