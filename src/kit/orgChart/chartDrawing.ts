import type { Owner } from '#core/components/lifetime';
import { isEmpty } from '#core/values/kinds';
import { $ } from '../document/jquery';
import { bindNodeEvents, type NodeView } from '../document/nodeEvents';
import '../document/scrollBars';
import { drawTemplate } from '../views/drawTemplate';
import type { ChartNode } from '../views/orgChartNodes';
import type { OrgChartSettings } from '../views/orgChartSettings';
import { clearFilter, filterChart } from './filter';
import { type Arrangement, drawOrgChart } from './orgChart';

/** A view with a chart. Business code reads and calls these members, too. */
interface ChartView extends Owner, NodeView {
  widgetID: string;
  additionalConfig: OrgChartSettings;
  /** The chart was too wide, so its lower levels are drawn as lists. */
  verticalDepthView?: boolean;
  /** Draws the chart anew. */
  prepareOrgChart(): void;
  filterNodes(keyword: string): void;
  clearFilterResult(): void;
  /** Puts markup into the view's element, and removes what was there. */
  showContent(markup: string): void;
}

interface DrawingSettings {
  /** The template of the chart's element and of the filter's fields. */
  template: string;
  chartClass: string;
  /** Says how the nodes stand in a window of this width. */
  arrange(): Arrangement;
}

/** Draws the org chart of a view, and the fields by which the user filters it. */
export class ChartDrawing {
  constructor(
    private readonly element: HTMLElement,
    private readonly settings: DrawingSettings,
    private readonly view: ChartView,
  ) {}

  private get content(): JQuery {
    return $(this.element).find('.orgChart_content');
  }

  private get chart(): HTMLElement | undefined {
    return this.content.find('.vq-orgchart')[0];
  }

  get isTooWide(): boolean {
    return this.content.hasScrollBar().horizontal;
  }

  draw(root: ChartNode, whenDrawn: () => void): void {
    const { settings, view } = this;
    const { template, chartClass } = settings;
    const hasFilter = !isEmpty(view.additionalConfig.isSearchable);
    const show = (markup: string) => {
      view.showContent(markup);
      const chart = drawOrgChart(root, { chartClass, ...settings.arrange() });
      this.content.append(chart);
      bindNodeEvents($(chart).find('.vq_group_click'), view);
      this.bindFilter();
      whenDrawn();
    };
    drawTemplate(template, { widgetID: view.widgetID, hasFilter }, view.whileAlive(show));
  }

  /** Draws a chart that is too wide once more. Returns whether it was. */
  fitWidth(): boolean {
    const { view } = this;
    if (view.verticalDepthView || !this.isTooWide) return false;
    view.verticalDepthView = true;
    view.prepareOrgChart();
    return true;
  }

  filter(keyword: string): void {
    if (this.chart) filterChart(this.chart, keyword);
  }

  clearFilter(): void {
    if (this.chart) clearFilter(this.chart);
    this.content.find('.filter-text').val('');
  }

  private bindFilter(): void {
    const { content, view } = this;
    const keyword = content.find<HTMLInputElement>('.filter-text');
    const filter = () => view.filterNodes(String(keyword.val()));
    content.find('#btn-filter-node').on('click', filter);
    content.find('#btn-cancel').on('click', () => view.clearFilterResult());
    keyword.on('keydown', ({ key }) => {
      if (key === 'Enter') filter();
    });
  }
}
