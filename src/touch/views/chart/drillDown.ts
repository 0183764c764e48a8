import { LOGGER } from '#core/log/logger';
import { VWEC } from '#core/registries/widgetEvents';
import { leaveApp } from '#device/facades/browser/leaveApp';
import { drillDownText } from '#kit/charts/formatted/plotLink';
import { findFrame } from '../../widgets/tools/findFrame';

declare global {
  /** The links of a chart's points call this. Scripts may replace it. */
  var onClickChartData: (text: string) => void;
}

/** Raises the drill-down event of a widget. The text has five values, of which the first is the widget's id. */
function onClickChartData(text: string): void {
  const values = text.split(',');
  LOGGER.info(...values);
  const [VIEW_ID = '', X_LABEL, X_VALUE, Y_LABEL, Y_VALUE] = values;
  const details = { VIEW_ID, X_LABEL, X_VALUE, Y_LABEL, Y_VALUE };
  LOGGER.debug('graphdrilldown : ', JSON.stringify(details));
  const widget = findFrame({ widgetID: VIEW_ID })?.mvConf;
  widget?.raiseEvent(VWEC.DRILL_DOWN, [widget, details]);
}

/** A link can only ask for a drill-down or open a web page. */
export function followLink(link: string): void {
  const text = drillDownText(link);
  if (text !== undefined) globalThis.onClickChartData(text);
  else if (/^https?:\/\//i.test(link)) leaveApp(link);
}

globalThis.onClickChartData = onClickChartData;
