import { publish } from '#core/registries/publish';
import { type ListValue, readListValue } from '#core/store/listAnswer';
import { VRB } from '#core/texts/resourceBundle';
import { isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { $ } from '#kit/document/jquery';
import { bindNodeEvents } from '#kit/document/nodeEvents';
import '#kit/document/scrollBars';
import { clearFilter, filterChart } from '#kit/orgChart/filter';
import { bindFilterPanel } from '#kit/orgChart/filterPanel';
import { drawOrgChart } from '#kit/orgChart/orgChart';
import { drawTemplate } from '#kit/views/drawTemplate';
import { type HierarchyNode, nodeSettings, parentColumn } from '#kit/views/hierarchy';
import { linkRecords } from '#kit/views/linkRecords';
import { type DrawNode, withNodeTemplate } from '#kit/views/nodeTemplate';
import { type ChartNode, prepareChart } from '#kit/views/orgChartNodes';
import {
  chartDirection,
  type OrgChartSettings,
  readChartSettings,
  verticalDepth,
} from '#kit/views/orgChartSettings';
import { noDataText } from '#kit/views/viewTexts';
import { systemPreferences } from '#metadata/preferences/preferences';
import { clearContent } from '../../widgets/clearContent';
import { widgetOwner } from '../../widgets/multiView/widgetOwner';
import { HierarchyWidget } from '../hierarchy/hierarchyWidget';

/** Apps on these channels run on small screens alone. */
const smallChannels = ['1', '2'];

/** The settings come beside the records, as a text in a record. */
interface ChartData {
  JSON_DATA?: { JSON_STRING?: string };
}

/** Draws a hierarchy of records as an org chart, whose nodes open and close. */
export class OrgWidget extends HierarchyWidget {
  declare parentColumn?: string;
  declare orgData: HierarchyNode[];
  declare OrgViewUtil: {
    dataSourceObj: Record<string, HierarchyNode>;
    dataSource: HierarchyNode[];
  };
  declare additionalConfig: OrgChartSettings;
  /** The chart has turned out too wide, so its lower levels are drawn as lists. */
  declare verticalDepthView: boolean;

  protected override get kind() {
    return 'Org Chart';
  }

  protected override get root() {
    return this.orgData[0];
  }

  protected override _init(): void {
    this.orgData = [];
    this.OrgViewUtil = { dataSourceObj: {}, dataSource: [] };
    this.verticalDepthView = false;
    super._init();
  }

  override doAjax(): void {
    const text = VRB.getFWBundleValue('LOADING') + this.widgetID;
    this.loads.load(this.prepareInputs(), { element: $(this.options.parent), text });
  }

  protected override drawValue(value: ListValue<HierarchyNode>): void {
    const { JSON_DATA } = readListValue(value).additionalData as ChartData;
    const { columns } = nodeSettings(this.listViewMD, 'jqm');
    this.parentColumn = parentColumn(this.listViewMD);
    this.orgData = this.createIntermediateOrgDataSource({ value });
    this.additionalConfig = readChartSettings(htmlDecode(JSON_DATA?.JSON_STRING), columns);
    if (this.root) this.prepareOrgChart();
    else this.showText(noDataText(this.listViewMD));
  }

  /** Returns the nodes at the top, and keeps all of them by their ids. */
  createIntermediateOrgDataSource(response: { value: ListValue<HierarchyNode> }): HierarchyNode[] {
    const { roots, nodes } = linkRecords(readListValue(response.value).records, this.parentColumn);
    this.OrgViewUtil = {
      dataSourceObj: Object.fromEntries(nodes),
      dataSource: [...nodes.values()],
    };
    return roots;
  }

  /** Returns the node, inside its parent if it has one. */
  getClickedNodeDetails(id: string): HierarchyNode | undefined {
    const { dataSource, dataSourceObj } = this.OrgViewUtil;
    const node = Object.hasOwn(dataSourceObj, id) ? dataSourceObj[id] : undefined;
    const parent = node && dataSource.find(({ children }) => children?.includes(node));
    return parent ? { id: parent.id, data: parent.data, children: [node] } : node;
  }

  prepareOrgChart(): void {
    const { nodeTemplate } = nodeSettings(this.listViewMD, 'jqm');
    const draw = (drawNode?: DrawNode) => this.renderOrgChart(this.modifyOrgJson(drawNode));
    withNodeTemplate(nodeTemplate, this, this.whileAlive(draw));
  }

  /** Gives all nodes what the chart shows of them. */
  modifyOrgJson(draw?: DrawNode): ChartNode[] {
    const { columns } = nodeSettings(this.listViewMD, 'jqm');
    return prepareChart(this.orgData, columns, this.additionalConfig.title, draw);
  }

  renderOrgChart([root]: ChartNode[]): void {
    const { widgetID, options } = this;
    const hasFilter = !isEmpty(this.additionalConfig.isSearchable);
    const place = (markup: string) => {
      if (!root) return;
      clearContent(options.parent);
      $(options.parent).append(markup);
      this.drawChart(root);
      bindFilterPanel(this.content, this);
      this.depthValidationOnload();
    };
    drawTemplate('orgChart.vqtpl', { widgetID, hasFilter }, this.whileAlive(place));
  }

  private get content(): JQuery {
    return $(this.options.parent).find('.orgChart_content');
  }

  private get chart(): HTMLElement | undefined {
    return this.content.find('.vq-orgchart')[0];
  }

  /** Whichever way the server names, the chart runs from top to bottom here. */
  private drawChart(root: ChartNode): void {
    const isSmall = smallChannels.includes(String(systemPreferences.getChannel()));
    const depth = this.verticalDepthView ? this.getVerticalViewVal() : undefined;
    const chart = drawOrgChart(root, {
      chartClass: `orgChart-${this.widgetID}`,
      direction: chartDirection(this.additionalConfig) && 't2b',
      verticalDepth: isSmall ? 2 : depth,
    });
    this.content.append(chart);
    bindNodeEvents($(chart).find('.vq_group_click'), {
      viewConf: widgetOwner(this.parentElem),
      nodeById: (id) => this.nodeById(id),
      openMenu: (name, node, press) => this.openMenu(name, node, press),
    });
  }

  getVerticalViewVal(): number | undefined {
    return verticalDepth(innerWidth);
  }

  /** Draws a chart that is too wide once more. */
  depthValidationOnload(): void {
    if (this.verticalDepthView || !this.content.hasScrollBar().horizontal) return;
    this.verticalDepthView = true;
    this.prepareOrgChart();
  }

  filterNodes(keyword: string): void {
    if (this.chart) filterChart(this.chart, keyword);
  }

  clearFilterResult(): void {
    if (this.chart) clearFilter(this.chart);
    this.content.find('.filter-text').val('');
  }
}

publish('init.OrgView', OrgWidget);
