import { publish } from '#core/registries/publish';
import { type ListValue, readListValue } from '#core/store/listAnswer';
import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';
import type { ChartArrangement } from '#kit/orgChart/orgChart';
import { OrgChartDrawing } from '#kit/orgChart/orgChartDrawing';
import { childrenOf, type HierarchyNode, nodeSettings, parentColumn } from '#kit/views/hierarchy';
import { linkRecords } from '#kit/views/linkRecords';
import { type DrawNode, withNodeTemplate } from '#kit/views/nodeTemplate';
import { type ChartNode, cut, prepareChart } from '#kit/views/orgChartNodes';
import {
  chartDirection,
  type OrgChartSettings,
  readChartSettings,
  verticalDepth,
} from '#kit/views/orgChartSettings';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import { widgetOwner } from '../../widgets/multiView/widgetOwner';
import { barButtons } from '../barButtons';
import { HierarchyWidget } from '../hierarchy/hierarchyWidget';

/** Apps on these channels run on small screens alone. */
const smallChannels = ['1', '2'];

/** Draws a hierarchy of records as an org chart, whose nodes open and close. */
export class OrgWidget extends HierarchyWidget {
  parentColumn?: string;
  orgData?: HierarchyNode[];
  declare OrgViewUtil: {
    dataSourceObj: Record<string, HierarchyNode>;
    dataSource: HierarchyNode[];
  };
  declare additionalConfig: OrgChartSettings;
  /** The chart was too wide, so its lower levels are drawn as lists. */
  declare verticalDepthView: boolean;
  declare private drawing: OrgChartDrawing;

  protected override get kind() {
    return 'Org Chart';
  }

  protected override get root() {
    return this.orgData?.[0];
  }

  protected override _init(): void {
    this.orgData = [];
    this.OrgViewUtil = { dataSourceObj: {}, dataSource: [] };
    this.verticalDepthView = false;
    const { parent, utilityScope } = this.options;
    const settings = {
      template: 'orgChart.vqtpl',
      chartClass: `orgChart-${utilityScope.widgetID}`,
      bottomButtons: barButtons,
      arrange: () => this.arrange(),
    };
    this.drawing = new OrgChartDrawing(parent, settings, this);
    super._init();
  }

  /** Taps on the names of nodes raise events on this object. */
  get viewConf(): WidgetOwner {
    return widgetOwner(this.multiView);
  }

  override doAjax(): void {
    const text = `${frameworkText('LOADING')} ${this.widgetID}`;
    this.loads.load(this.prepareInputs(), (value) => this.take(value), {
      element: $(this.options.parent),
      text,
    });
  }

  protected override drawValue(value: ListValue<HierarchyNode>): void {
    const { additionalData } = readListValue(value);
    const { columns } = nodeSettings(this.listViewMD, 'jqm');
    this.parentColumn = parentColumn(this.listViewMD);
    this.orgData = this.createIntermediateOrgDataSource({ value });
    this.additionalConfig = readChartSettings(additionalData, columns);
    if (this.root) this.prepareOrgChart();
    else this.showNoData();
  }

  /** Returns the nodes at the top, and keeps all nodes by their ids. */
  createIntermediateOrgDataSource(response: { value: ListValue<HierarchyNode> }): HierarchyNode[] {
    const { roots, nodes } = linkRecords(readListValue(response.value).records, this.parentColumn);
    this.OrgViewUtil = {
      dataSourceObj: Object.fromEntries(nodes),
      dataSource: [...nodes.values()],
    };
    return roots;
  }

  /** Adds a record of business code to the nodes that are known by their ids. */
  createDataSource({ id, data }: HierarchyNode): void {
    const { dataSourceObj, dataSource } = this.OrgViewUtil;
    const node: HierarchyNode = { id, data, children: [] };
    dataSourceObj[String(data[this.parentColumn ?? ''])]?.children?.push(node);
    dataSourceObj[id] = node;
    dataSource.push(node);
  }

  /** Calls the function for each record and for all below it. */
  walkThrough(
    records: HierarchyNode[],
    visit: (this: OrgWidget, record: HierarchyNode) => void,
  ): HierarchyNode[] {
    for (const record of records) {
      visit.call(this, record);
      this.walkThrough(childrenOf(record), visit);
    }
    return this.OrgViewUtil.dataSource;
  }

  truncString(text: string, limit: number, marker: string): string {
    return cut(text, limit, marker);
  }

  /** Any text that doesn't say no counts as yes. */
  stringToBoolean(value: unknown): boolean {
    return !/^(false|no|n|0|-1|)$/i.test(String(value ?? '').trim());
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

  /** Gives all nodes their titles and contents. */
  modifyOrgJson(draw?: DrawNode): ChartNode[] {
    const { columns } = nodeSettings(this.listViewMD, 'jqm');
    return prepareChart(this.orgData ?? [], columns, this.additionalConfig.title, draw);
  }

  renderOrgChart([root]: ChartNode[]): void {
    if (root) this.drawing.draw(root, () => this.depthValidationOnload());
  }

  /** Whatever direction the server names, the chart runs from top to bottom on touch screens. */
  private arrange(): ChartArrangement {
    const isSmall = smallChannels.includes(String(systemPreferences.getChannel()));
    const depth = this.verticalDepthView ? this.getVerticalViewVal() : undefined;
    return {
      direction: chartDirection(this.additionalConfig) && 't2b',
      verticalDepth: isSmall ? 2 : depth,
    };
  }

  getVerticalViewVal(): number | undefined {
    return verticalDepth(innerWidth);
  }

  /** Draws the chart once more if it is too wide. */
  depthValidationOnload(): void {
    this.drawing.fitWidth();
  }

  filterNodes(keyword: string): void {
    this.drawing.filter(keyword);
  }

  clearFilterResult(): void {
    this.drawing.clearFilter();
  }
}

publish('init.OrgView', OrgWidget);
