import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { ListValue } from '#core/store/listAnswer';
import { readListValue } from '#core/store/listAnswer';
import { DelayedTask } from '#core/timers/delayedTask';
import { stringToBoolean } from '#core/values/flags';
import { isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import { bindNodeEvents } from '#kit/document/nodeEvents';
import '#kit/document/scrollBars';
import { clearFilter, filterChart } from '#kit/orgChart/filter';
import { bindFilterPanel } from '#kit/orgChart/filterPanel';
import { drawOrgChart } from '#kit/orgChart/orgChart';
import type { HierarchyNode } from '#kit/views/hierarchy';
import { type DrawNode, withNodeTemplate } from '#kit/views/nodeTemplate';
import { type ChartNode, prepareChart } from '#kit/views/orgChartNodes';
import {
  chartDirection,
  type OrgChartSettings,
  readChartSettings,
  verticalDepth,
} from '#kit/views/orgChartSettings';
import { announceDrawing } from '#kit/views/viewAnnouncements';
import { HierarchyView } from '../hierarchyView';

const resizeWait = 500;

/** The settings come beside the records, as a text in a record. */
interface ChartData {
  JSON_DATA?: { JSON_STRING?: string };
}

/** Draws a hierarchy of records as an org chart. */
export class OrgChartView extends HierarchyView {
  declare orgData?: HierarchyNode[];
  declare additionalConfig: OrgChartSettings;
  /** The chart has turned out too wide, so its lower levels are drawn as lists. */
  declare verticalDepthView?: boolean;
  declare private windowWidth: number;
  declare private resizeTask: DelayedTask;

  protected override get kind() {
    return 'Org Chart';
  }

  protected override get root() {
    return this.orgData?.[0];
  }

  protected override start(): void {
    super.start();
    this.windowWidth = innerWidth;
    this.resizeTask = new DelayedTask(this.followWidth, this);
    this.own(() => this.resizeTask.cancel());
    listen(this, window, 'resize', () => {
      if (innerWidth === this.windowWidth) return;
      this.windowWidth = innerWidth;
      this.resizeTask.delay(resizeWait);
    });
  }

  /** Between a phone's and a desktop's width a chart stays as it is while it fits. */
  private followWidth(): void {
    if (!this.root) return;
    const isBetween = innerWidth >= 500 && innerWidth <= 800;
    if (!isBetween || this.content.hasScrollBar().horizontal) this.prepareOrgChart();
  }

  private get content(): JQuery {
    return $(this.elem).find('.orgChart_content');
  }

  private get chart(): HTMLElement | undefined {
    return this.content.find('.vq-orgchart')[0];
  }

  protected override drawValue(value: ListValue<HierarchyNode>): void {
    const { records, additionalData } = readListValue(value);
    this.orgData = records;
    const { JSON_DATA } = additionalData as ChartData;
    const settings = htmlDecode(JSON_DATA?.JSON_STRING);
    this.additionalConfig = readChartSettings(settings, this.settings.columns);
    if (this.root) this.prepareOrgChart();
    else this.showNoData();
  }

  prepareOrgChart(): void {
    withNodeTemplate(
      this.settings.nodeTemplate,
      this,
      this.whileAlive((draw) => this.renderOrgChart(this.modifyOrgJson(draw))),
    );
  }

  /** Gives all nodes what the chart shows of them. */
  modifyOrgJson(draw?: DrawNode): ChartNode[] {
    const { columns } = this.settings;
    return prepareChart(this.orgData ?? [], columns, this.additionalConfig.title, draw);
  }

  renderOrgChart([root]: ChartNode[]): void {
    const { widgetID } = this;
    const hasFilter = !isEmpty(this.additionalConfig.isSearchable);
    this.draw('orgChart.vqtpl', { widgetID, hasFilter }, (markup) => {
      if (!root) return;
      $(this.elem).empty().prop('innerHTML', markup);
      this.drawChart(root);
      bindFilterPanel(this.content, this);
      if (!this.depthValidationOnload()) announceDrawing(this);
    });
  }

  private drawChart(root: ChartNode): void {
    const { widgetID, verticalDepthView, additionalConfig } = this;
    const isNarrow = verticalDepthView && innerWidth < 500;
    const chart = drawOrgChart(root, {
      chartClass: `orgCahrt-${widgetID}`,
      direction: isNarrow ? 't2b' : chartDirection(additionalConfig),
      depth: stringToBoolean(additionalConfig.expandIntialy) ? undefined : 1,
      verticalDepth: verticalDepthView ? verticalDepth(innerWidth) : undefined,
    });
    this.content.append(chart);
    bindNodeEvents($(chart).find('.vq_group_click'), this);
  }

  /** Draws a chart that is too wide once more. Returns whether it was. */
  depthValidationOnload(): boolean {
    if (this.verticalDepthView || !this.content.hasScrollBar().horizontal) return false;
    this.verticalDepthView = true;
    this.prepareOrgChart();
    return true;
  }

  filterNodes(keyword: string): void {
    if (this.chart) filterChart(this.chart, keyword);
  }

  clearFilterResult(): void {
    if (this.chart) clearFilter(this.chart);
    this.content.find('.filter-text').val('');
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'ORG' }, OrgChartView);
publish('vq.view.orgChartView', OrgChartView);
