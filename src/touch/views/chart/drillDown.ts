import { LOGGER } from '#core/log/logger';
import { VWEC } from '#core/registries/widgetEvents';
import { leaveApp } from '#device/facades/browser/leaveApp';
import { drillDownText } from '#kit/charts/formatted/plotLink';
import { findFrame } from '../../widgets/tools/findFrame';

declare global {
  /** The links of a chart's points call this. Scripts may replace it. */
  var onClickChartData: (text: string) => void;
}

/** Tells the widget named by the first of five values which point the user wants to know more of. */
function onClickChartData(text: string): void {
  const values = text.split(',');
  LOGGER.info(...values);
  const [VIEW_ID = '', X_LABEL, X_VALUE, Y_LABEL, Y_VALUE] = values;
  const details = { VIEW_ID, X_LABEL, X_VALUE, Y_LABEL, Y_VALUE };
  LOGGER.debug('graphdrilldown : ', JSON.stringify(details));
  const widget = findFrame({ widgetID: VIEW_ID })?.mvConf;
  widget?.raiseEvent(VWEC.DRILL_DOWN, [widget, details]);
}

/** A link can ask for a drill-down or lead to a web page, and do nothing else. */
export function followLink(link: string): void {
  const text = drillDownText(link);
  if (text !== undefined) globalThis.onClickChartData(text);
  else if (/^https?:\/\//i.test(link)) leaveApp(link);
}

globalThis.onClickChartData = onClickChartData;
