import { showErrorWin } from '#core/dialogs/errorWindow';
import { getRandomNumber } from '#core/masks/randomNumber';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import { type Chart, renderer } from '#kit/charts/chartRenderer';
import { followWidth } from '#kit/charts/engine/followWidth';
import { chartOf, configuredCodes, possibleCodes } from '#kit/charts/formatted/chartCodes';
import { dataSourceOf } from '#kit/charts/formatted/dataSourceOf';
import {
  type Definition,
  type Definitions,
  type FormattedData,
  readDefinitions,
  withSwappedAxes,
} from '#kit/charts/formatted/definition';
import { readAttributes } from '#kit/charts/options/attributes';
import { element } from '#kit/document/element';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import { FactoryWidget } from '#kit/widgetFactory/widgetFactory';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { createChartStrip } from './chartStrip';
import { followLink } from './drillDown';
import './chartWidget.css';

export interface ChartOptions {
  listMD: {
    additionalData?: { CHART_FORMATTED_DATA?: FormattedData };
    enrichedViewMD?: { md?: ViewMetadata };
  };
  /** The chart and its strip are drawn into this element. */
  parent: HTMLElement;
  utilityScope: { listViewMD?: ViewMetadata };
}

const height = 400;

/** Draws a chart as the server has defined it, and lets the user see the same data as another type. */
export class ChartWidget extends FactoryWidget<ChartOptions> {
  /** The code of the type on the screen. */
  declare currentType: string;
  declare private definitions: Definitions;
  private chart?: Chart;

  protected override getDefaults(): Partial<ChartOptions> {
    return { listMD: {}, utilityScope: {} };
  }

  protected override _init(): void {
    const { parent, utilityScope } = this.options;
    this.currentType = utilityScope.listViewMD?.FLD_CHART_TYPE ?? '';
    this.own(() => this.chart?.dispose());
    listen(this, parent, 'click', '.chart-buttons-holder > .icon-chart', ({ currentTarget }) => {
      this.currentType = currentTarget.id;
      this.createChart();
    });
    followWidth(this, parent, () => this.chart);
    this.prepareJson();
    this.createChart();
  }

  private get formatted(): FormattedData | undefined {
    return this.options.listMD.additionalData?.CHART_FORMATTED_DATA;
  }

  prepareJson(): void {
    if (isEmpty(this.options.listMD.additionalData))
      showErrorWin(frameworkText('LBL_NO_DATA', 'No Data'));
    this.definitions = readDefinitions(this.formatted);
  }

  /** Draws the data as the current type. If that is unknown, the earlier chart stays. */
  createChart(): void {
    const kind = chartOf(this.currentType);
    if (!kind) return;
    const definition = this.definitions[kind.definition] ?? {};
    // A pie shows its full colours, however pale the server's points are.
    if (this.currentType === 'PIE') for (const point of definition.data ?? []) point.alpha = '100';
    this.loadChart(
      kind.type,
      this.currentType === 'PLSB' ? withSwappedAxes(definition) : definition,
    );
  }

  /** The renderer loads with the first chart. */
  loadChart(type: string, definition: Definition): void {
    const draw = this.whileAlive(() => this.draw(type, definition));
    WUXDOWNLOADMGR.requestScripts('jqm_CHART_PLUGIN', draw, 'js', this);
  }

  private draw(type: string, definition: Definition): void {
    const { parent } = this.options;
    const hadFocus = parent.contains(document.activeElement);
    this.chart?.dispose();
    $(parent).empty();
    this.addCaption(definition);
    this.chart = renderer.createChart?.({
      id: `chart-${getRandomNumber()}`,
      type,
      renderAt: parent,
      height,
      dataSource: dataSourceOf(definition, type),
      events: {
        dataplotClick: (_, { datasetIndex, dataIndex }) => {
          const points = definition.dataset?.[datasetIndex]?.data ?? definition.data;
          const link = points?.[dataIndex]?.link;
          if (link) followLink(String(link));
        },
      },
    });
    this.chart?.render();
    this.myChartListener();
    // The strip is new, so its pressed button gets the focus back.
    if (hadFocus) parent.querySelector<HTMLElement>('[aria-pressed="true"]')?.focus();
  }

  private addCaption({ chart = {} }: Definition): void {
    const { text } = readAttributes(chart);
    for (const name of ['caption', 'subCaption']) {
      if (!text(name)) continue;
      const line = element('p', { class: `chart-${name.toLowerCase()}` }, text(name));
      this.options.parent.append(line);
    }
  }

  /** Returns the types in which the data can be shown. */
  getChartTypes(): string[] {
    return possibleCodes(this.currentType, this.formatted, this.definitions);
  }

  /** Adds the list of other types, if there is a choice. */
  myChartListener(): void {
    const { listMD, parent } = this.options;
    const configured = configuredCodes(listMD.enrichedViewMD?.md ?? {});
    const codes = configured.length > 0 ? configured : this.getChartTypes();
    if (codes.length > 1) parent.append(createChartStrip(codes, this.currentType));
  }
}

publish('init.chartView', ChartWidget);
