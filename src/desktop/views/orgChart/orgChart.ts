import { publish } from '#core/registries/publish';
import { registerType } from '../../toolkit/base/component';
import { type Content, setContent } from '../../toolkit/base/setContent';
import '../../toolkit/layouts/flowLayouts';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import type { NodeCallback } from './drawing/chartEvents';
import type { NodeFormatter, NodeRecord } from './nodes/orgNode';
import { getText, getTextForNodeHeader, sortLegend } from './nodeTexts';
import { OrgViewInterface } from './orgViewInterface';

export interface OrgChartSettings extends PanelSettings {
  nodeClick?: NodeCallback;
  /** Hears of clicks on the arrow into a node. */
  flowClick?: NodeCallback;
  contextclick?: NodeCallback;
  nodeRenderer?: NodeFormatter;
}

const numberCount = 10_000;
const givenNumbers = new Set<number>();

/** Returns the id of the first node of a chart. No other chart of the page begins with it. */
export function getUniqueId(): string {
  // A page that has had so many charts shows only the latest ones.
  if (givenNumbers.size === numberCount) givenNumbers.clear();
  let number: number;
  do number = Math.floor(Math.random() * numberCount);
  while (givenNumbers.has(number));
  givenNumbers.add(number);
  return `1000${number}`;
}

const plainNode: NodeFormatter = () => '<div name="acctNodeText" class="nodeText">Node</div>';

/** Draws an org chart for each answer of the server, in a box that scrolls. */
export class OrgChart extends Panel {
  nodeClick?: NodeCallback;
  flowClick?: NodeCallback;
  contextclick?: NodeCallback;
  nodeRenderer?: NodeFormatter;
  declare private firstId: string;
  declare private place: HTMLElement;
  private chart?: OrgViewInterface;

  constructor(settings: OrgChartSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    const look = { header: false, layout: 'fit', autoWidth: true };
    return { ...super.derive(settings), ...look, bodyCls: 'chartContainer' };
  }

  override initComponent(): void {
    this.firstId = getUniqueId();
    this.place = document.createElement('div');
    this.place.id = `ChartsApi${this.firstId}`;
    this.id = `chartContainer${this.place.id}`;
    this.html = this.place;
    super.initComponent();
  }

  drawChart(records: NodeRecord[]): void {
    const chart = new OrgViewInterface();
    const { nodeClick, flowClick, contextclick } = this;
    this.chart = chart;
    chart.setOuterDiv(this.place);
    chart.setNodeTextFormator(this.nodeRenderer ?? plainNode);
    chart.setNodeID(this.firstId);
    chart.addChart(records);
    if (nodeClick) chart.nodeEventHandler('onclick', nodeClick);
    if (flowClick) chart.lineEventHandler('onclick', flowClick);
    if (!contextclick) return;
    // The press of the right button tells of a context click only where a press has a listener.
    chart.nodeEventHandler('onmousedown', () => {});
    chart.nodeEventHandler('contextclick', contextclick);
  }

  /** Says in place of a chart why there is none. */
  showText(content: Content): void {
    this.chart = undefined;
    const message = document.createElement('div');
    message.className = 'vq-view-text';
    setContent(message, content);
    setContent(this.place, message);
  }

  /** Returns the id of the element that holds the drawing. */
  getComponentId(): string {
    return this.place.id;
  }

  /** Returns the entries of the legend that the nodes on show need, in their order. */
  getLegend(): string[] {
    return this.chart?.getLegend() ?? [];
  }

  /** Returns the chart that the last answer has brought. */
  getInnercmp(): OrgViewInterface | undefined {
    return this.chart;
  }
}

registerType('quorvel-orgview', OrgChart);

/** A chart for business code, which also asks here for texts that fit into its nodes. */
class ChartWrapper {
  getUniqueId = getUniqueId;
  getText = getText;
  getTextForNodeHeader = getTextForNodeHeader;
  sortLegend = sortLegend;
  private chart?: OrgChart;

  /** Begins a new chart, in an element of its own. */
  intialize(settings: OrgChartSettings = {}): void {
    this.chart = new OrgChart(settings);
  }

  /** Returns the panel with the chart. Other settings begin a new one. */
  getComponent(settings?: OrgChartSettings): OrgChart {
    if (!this.chart || settings) this.intialize(settings);
    return this.chart as OrgChart;
  }

  drawChart(records: NodeRecord[]): void {
    this.getComponent().drawChart(records);
  }

  getInnercmp(): OrgViewInterface | undefined {
    return this.chart?.getInnercmp();
  }
}

export const wrapper = () => new ChartWrapper();

publish('vq.chartcomponent.wrapper', wrapper);
