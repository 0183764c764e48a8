import { columnsOf } from '../chartColumns';
import type { ChartConfig, ChartData } from '../chartConfig';

/** Gathers what the builders read. Data without chart properties gets an empty record of them. */
export function getBaseData(config: ChartConfig, data: ChartData) {
  data.ADDITIONAL_DATA ||= {};
  data.ADDITIONAL_DATA.chartProperties ||= {};
  return {
    viewRecords: data.ALL_RECORDS || [],
    framework: config.framework,
    chartProps: data.ADDITIONAL_DATA.chartProperties,
    viewMD: config.viewConf.VIEW_MD,
    columns: columnsOf(config),
    chartType: config.chartType,
    chartId: config.id,
    addlProperties: data.ADDITIONAL_DATA.CHART_ADDITIONAL_PROPERTIES || {},
    seriesToBeRendered: config.seriesSwitch?.seriesToBeRendered ?? '',
  };
}

export type BaseData = ReturnType<typeof getBaseData>;
