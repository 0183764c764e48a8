import type { Registration } from '#core/registries/componentMap';
import type { Fields } from '#core/store/storeRecord';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import type { WidgetFrame } from '#workspace/contract/widgetFrame';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { FirstDrawing } from '../views/viewAnnouncements';
import type { Chart } from './chartRenderer';
import type { ChartCategory } from './chartTypes';
import type { ChartAttributes } from './dataSource';

/** Describes a reference line, the properties of single values, or both. */
export interface AdditionalProperties {
  VIEW_ID?: string;
  /** The value at which the reference line is drawn. */
  CUSTOM_LABEL_POSITION?: string | number;
  COLOR_CODE?: string;
  REFLINE_TEXT?: string;
  REFLINE_VALUE?: string;
  JSON_STRING?: string;
}

export interface ChartAdditionalData {
  UNIQUE_COLUMN?: string;
  chartProperties?: ChartAttributes;
  /** Without rows this may be an empty record. */
  CHART_ADDITIONAL_PROPERTIES?: AdditionalProperties[] | Record<string, AdditionalProperties>;
  JSON_DATA?: { CONFIG_TYPE?: string; JSON_STRING?: string };
}

/** The `response.value` of a chart's answer. */
export interface ChartData {
  ALL_RECORDS?: Fields[] | '';
  ADDITIONAL_DATA?: ChartAdditionalData;
}

export interface CategoryRecord {
  CHART_CAT: ChartCategory;
}

/** The engine, its renderer component and the customizer share one such record by reference. */
export interface ChartConfig extends FirstDrawing {
  viewConf: WidgetOwner & { VIEW_MD: ViewMetadata; WIDGET_ID: string; widgetID: string };
  /** The widget's id. */
  graphViewId: string;
  /** The chart is drawn into `el`. Two widgets with one view give their elements the same id. */
  mvConf: { el: HTMLElement; id: string };
  elem: HTMLElement;
  portlet?: Pick<WidgetFrame, 'dateFilters' | 'maximizedIn'>;
  parentPortlet?: Pick<WidgetFrame, 'maximizedIn'>;
  /** Bindings other than the desktop and the phone name the widget here. */
  listMD?: { enrichedViewMD: { widgetID: string } };
  /** The caller names the type here before it asks the engine to switch. */
  switchChartTo?: string;

  // The engine writes these.
  /** Joins the ids of view and widget. The ids of the chart and of its customizer begin with it. */
  baseId?: string;
  /** The renderer holds the chart under this id, and the cache holds the component. */
  id: string;
  framework?: string;
  /** The next drawing has this type, so it has to follow each switch. */
  chartType: string;
  chartLib: string;
  /** The type on the screen, in upper case. */
  currentChartType?: string;
  /** From the first switch on, each build draws `switchChartTo`. */
  isChartTypeBeingChanged?: boolean;
  /** True while the table shows in place of the chart. */
  isGridView?: boolean;
  /** The component calls this before it draws, so that the engine can clear the table away. */
  beforeDrawing?(): void;
  /** Replaces the usual height, for a chart that fills a window. */
  height?: number;
  seriesSwitch?: { seriesToBeRendered?: string };
  /** While a series choice shows, the chart is drawn into the element of `mvConf` with this id. */
  newContainer?: { id: string };
  /** Holds the last load of the store. */
  chartData?: { records: Fields[]; additionalData?: ChartAdditionalData };

  // The customizer writes these, and the engine the first.
  /** The chart draws this once in place of `chartData`. The component then clears it. */
  viewData?: ChartData;
  /**
   * The axis tab has made this column X. Columns without an entry there keep their X indicator too.
   */
  xColumnId?: string;

  // The component writes these.
  chartCategory?: CategoryRecord;
  /** Holds the data of the last drawing, for the table, the series choice and a change of type. */
  drawnData?: ChartData;
}

/** Draws a chart view with one library. `VLCR.createInstance` builds it with its category. */
export interface ChartComponent {
  config: ChartConfig;
  renderChart(): void;
  getChartRef(): Chart | undefined;
  disposeChart(): void;
}

declare global {
  interface VqComponents {
    chart: Registration<
      { VIEW_TYPE: 'CHART'; CHART_TYPE: string; CHART_LIB: string },
      Pick<ChartComponent, 'config'>,
      ChartComponent
    >;
  }
}
