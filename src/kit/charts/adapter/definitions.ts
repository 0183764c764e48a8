/*
 * Describes a chart to the renderer: where it goes, what it shows and what its events do. Standard
 * charts and gauges share `singleSeries`, where a click is raised on the view as a drill-down.
 * Multi-series charts pass their events to handlers registered for the widget instead. Each
 * definition carries the configuration, so later steps can read it back.
 */
import { LOGGER } from '#core/log/logger';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { Column } from '#workspace/widgets/viewRecords';
import { controlsIn } from '../../document/markup/controls';
import { multiSeriesSource, singleSeriesSource } from '../builders/dataSources';
import { chosenColumnOf, yColumnsOf } from '../chartColumns';
import type { ChartConfig, ChartData } from '../chartConfig';
import { chartDefaults } from '../chartDefaults';
import type { ChartDefinition, ChartEvents } from '../chartRenderer';

/** The handlers of a chart's events read the engine's configuration back from its definition. */
export type ChartViewDefinition = ChartDefinition & { config: ChartConfig };

function basicsOf(config: ChartConfig) {
  const { id, chartType, mvConf, newContainer, height } = config;
  // Another widget with the same view has an element of the same id.
  const inner = newContainer && controlsIn(mvConf.el, `#${CSS.escape(newContainer.id)}`)[0];
  // Without a new container, or if its element is not found, the chart goes into the view's own
  // element.
  return { id, type: chartType, renderAt: inner ?? mvConf.el, height, config };
}

function singleSeries(config: ChartConfig, data: ChartData, column?: Column): ChartViewDefinition {
  const events: ChartEvents = {
    dataplotClick(_event, { dataIndex, value }) {
      // The index counts the records as they were drawn, so the data source must keep their order.
      // A click on the second column gives index 1 and raises 'AMT', 7 and the second record.
      const record = (data.ALL_RECORDS || [])[dataIndex];
      config.viewConf.raiseEvent(VWEC.DRILL_DOWN, column?.FLD_COLUMN_ID, value, record);
    },
  };
  return { ...basicsOf(config), dataSource: singleSeriesSource(config, data, column), events };
}

export const standardDefinition = (config: ChartConfig, data: ChartData): ChartViewDefinition =>
  singleSeries(config, data, chosenColumnOf(config));

export function gaugeDefinition(config: ChartConfig, data: ChartData): ChartViewDefinition {
  // A gauge shows one record. The copy leaves the full list in `data` as it was.
  const first = { ...data, ALL_RECORDS: (data.ALL_RECORDS || []).slice(0, 1) };
  return singleSeries(config, first, yColumnsOf(config)[0]);
}

export function multiSeriesDefinition(config: ChartConfig, data: ChartData): ChartViewDefinition {
  const basics = basicsOf(config);
  // Intent and handler are looked up when the event comes, so a handler may be registered after
  // drawing. A missing one is only logged.
  const runHandler = (gesture: string, ...given: unknown[]) => {
    const intent = chartDefaults.getIntentForGesture(gesture, basics.type);
    const handler = VWEH.getHandler(config.graphViewId, intent);
    if (handler) handler(config, ...given);
    else LOGGER.info('Handler for this widget is not found!');
  };
  // The chart gives the event first, but handlers expect the configuration, then the plot, then
  // the event.
  const events: ChartEvents = {
    dataplotClick: (event, plot) => runHandler('DRILL_DOWN', plot, event),
    beforeRender: ({ sender }, target) => runHandler(VWEC.BEFORE_TEMPLATE_LOAD, sender, target),
  };
  return { ...basics, dataSource: multiSeriesSource(config, data), events };
}
