import type { Owner } from '#core/components/lifetime';
import { isEmpty } from '#core/values/kinds';
import { $ } from '../document/jquery';
import { listen, pageOwner } from '../document/listen';
import { controlsIn } from '../document/markup/controls';
import { bindNodeEvents, type NodeView } from '../document/templates/nodeEvents';
import { askAboutRows } from '../leaving/askAboutRows';
import '../document/page/scrollBars';
import { isHidden, whenShown } from '../document/elements/whenShown';
import { drawTemplate } from '../views/drawTemplate';
import type { ChartNode } from '../views/orgChartNodes';
import type { OrgChartSettings } from '../views/orgChartSettings';
import { clearFilter, filterChart } from './filter';
import { keepEntered, nodeEntries } from './nodeEntries';
import { type ChartArrangement, drawOrgChart } from './orgChart';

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
  /** Finds the buttons below the chart. */
  bottomButtons: string;
  /** Says how the nodes stand in a window of this width. */
  arrange(): ChartArrangement;
}

/** Draws the org chart of a view, and the fields by which the user filters it. */
export class OrgChartDrawing {
  /** The keyword of the filter that the user has set. */
  private keyword = '';
  /** The top of the chart on the screen. */
  private root?: ChartNode;

  constructor(
    private readonly element: HTMLElement,
    private readonly settings: DrawingSettings,
    private readonly view: ChartView,
  ) {
    askAboutRows(view, nodeEntries(element, settings.bottomButtons));
  }

  private get content(): JQuery {
    return $(this.element).find('.orgChart_content');
  }

  private get chart(): HTMLElement | undefined {
    return this.content.find('.vq-orgchart')[0];
  }

  private get field(): JQuery {
    return this.content.find('.filter-text');
  }

  get isTooWide(): boolean {
    return this.content.hasScrollBar().horizontal;
  }

  draw(root: ChartNode, whenDrawn: () => void): void {
    const { settings, view } = this;
    const { template, chartClass } = settings;
    const hasFilter = !isEmpty(view.additionalConfig.isSearchable);
    const show = (markup: string) => {
      const typed = this.field.val() ?? '';
      // Other records come with another root.
      const earlier = root === this.root ? this.chart : undefined;
      this.root = root;
      view.showContent(markup);
      const chart = drawOrgChart(root, { chartClass, ...settings.arrange() });
      if (earlier) keepEntered(earlier, chart);
      this.content.append(chart);
      bindNodeEvents($(controlsIn(chart, '.vq_group_click')), view);
      this.bindFilter();
      this.field.val(typed);
      whenDrawn();
      // The chart is also drawn anew when the user turns the phone.
      if (this.keyword) view.filterNodes(this.keyword);
    };
    drawTemplate(template, { widgetID: view.widgetID, hasFilter }, view.whileAlive(show));
  }

  /** Draws a chart that is too wide once more. Returns whether it was. */
  fitWidth(): boolean {
    const { element, view } = this;
    if (isHidden(element)) whenShown(view, element, () => this.fitWidth());
    if (view.verticalDepthView || !this.isTooWide) return false;
    view.verticalDepthView = true;
    view.prepareOrgChart();
    return true;
  }

  filter(keyword: string): void {
    this.keyword = keyword;
    if (this.chart) filterChart(this.chart, keyword);
  }

  clearFilter(): void {
    this.keyword = '';
    if (this.chart) clearFilter(this.chart);
    this.field.val('');
  }

  private bindFilter(): void {
    const { content, field, view } = this;
    const filter = () => view.filterNodes(String(field.val()));
    listen(pageOwner, content.find('#btn-filter-node'), 'click', filter);
    listen(pageOwner, content.find('#btn-cancel'), 'click', () => view.clearFilterResult());
    field.on('keydown', ({ key }) => {
      if (key === 'Enter') filter();
    });
  }
}
