/*
 * Supplies columns, records and a complete configuration for chart tests, which override only what
 * matters to them.
 */
import { vi } from 'vitest';
import type { Fields } from '#core/store/storeRecord';
import type { Column } from '#workspace/widgets/viewRecords';
import type { ChartAdditionalData, ChartConfig } from './chartConfig';

export const xColumn = (FLD_COLUMN_ID: string, more?: Partial<Column>): Column => ({
  FLD_COLUMN_ID,
  FLD_X_SERIES_IND: 'Y',
  ...more,
});

export const yColumn = (FLD_COLUMN_ID: string, more?: Partial<Column>): Column => ({
  FLD_COLUMN_ID,
  FLD_COLUMN_DISPLAY_NAME_KEY: `Name of ${FLD_COLUMN_ID}`,
  FLD_Y_SERIES_IND: 'Y',
  ...more,
});

/**
 * The amount of Agra is a string and one name contains markup, so tests meet both kinds of value.
 * Calls of `chartConfig` without records share this array, so a test must not change it.
 */
export const cities: Fields[] = [
  { CITY: 'Pune', AMT: 5, QTY: 2 },
  { CITY: 'Agra', AMT: '7', QTY: 1 },
  { CITY: '<b>Goa</b>', AMT: 3, QTY: 4 },
];

export interface ChartCase {
  type?: string;
  columns?: Column[];
  records?: Fields[];
  additionalData?: ChartAdditionalData;
  /**
   * The default is a bare object, so code that touches the page needs a real element here.
   */
  el?: HTMLElement;
}

/** Returns the configuration of widget C1 with view VC1, as the engine has it after a load. */
export function chartConfig({
  type = 'COLUMN2D',
  columns = [xColumn('CITY'), yColumn('AMT'), yColumn('QTY')],
  records = cities,
  additionalData,
  el = {} as HTMLElement,
}: ChartCase = {}): ChartConfig {
  return {
    viewConf: {
      VIEW_MD: { VIEW_ID: 'VC1', FLD_COLUMN_LIST: columns },
      WIDGET_ID: 'C1',
      widgetID: 'C1',
      raiseEvent: vi.fn(),
    },
    graphViewId: 'C1',
    mvConf: { el, id: 'C1_VC1_CHART_CONTAINER' },
    elem: el,
    widgetInitialized: true,
    id: 'VC1_C1_CHART',
    chartType: type,
    chartLib: 'FUSION',
    chartData: { records, additionalData },
  };
}
