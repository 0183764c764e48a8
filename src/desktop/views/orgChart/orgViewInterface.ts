import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { isString } from '#core/values/kinds';
import type { NodeCallback } from './drawing/chartEvents';
import type { NodeFormatter, NodeRecord } from './nodes/orgNode';
import { legendOf } from './nodeTexts';
import { type ChartChange, OrgViewConfig, showMessage } from './orgViewConfig';

/** Stands for a node in calls from outside. */
export class NodeHandle {
  readonly id: number;

  /** The id may come from an element of the page, as a text. */
  constructor(id: number | string) {
    this.id = Number(id);
  }
}

type TextKey = string | { text?: string };

/** Other code works on an org chart through this. */
export class OrgViewInterface {
  private readonly chart = new OrgViewConfig();

  /** The chart is drawn in this element. */
  setOuterDiv(place: HTMLElement | string): void {
    this.chart.setOuterDiv(place);
  }

  setNodeTextFormator(formatter: NodeFormatter): void {
    this.chart.nodes.nodeTextFormatorHandler = formatter;
  }

  /** Gives the first node its id, and those after it the next ones. A number made for this comes as a text. */
  setNodeID(id: number | string): void {
    this.chart.nodes.nid = Number(id);
  }

  addChart(reply: NodeRecord[] | NodeRecord | undefined): void {
    this.chart.addChart(reply);
  }

  configureChart(change: ChartChange): void {
    this.chart.configureChart(change);
  }

  /** Calls back with the values of the node on which the event has happened. */
  nodeEventHandler(name: string, callback: NodeCallback): void {
    this.chart.events.nodeEventHandler(name, callback);
  }

  /** Does the same for the arrow into a node. */
  lineEventHandler(name: string, callback: NodeCallback): void {
    this.chart.events.lineEventHandler(name, callback);
  }

  /** Finds the nodes with exactly this text: in the whole chart, or directly below a node. */
  getNodeId(key: TextKey, parent?: NodeHandle): NodeHandle | NodeHandle[] | null {
    const text = isString(key) ? key : (key.text ?? '');
    const found = this.chart.nodes.model
      .filter((node) => node.text === text && (!parent || node.pid === parent.id))
      .map(({ id }) => new NodeHandle(id));
    return found.length > 1 ? found : (found[0] ?? null);
  }

  /** Finds the nodes whose text holds this one. */
  locate(text: string): NodeHandle[] {
    const found = this.chart.nodes.model.filter((node) => node.text.includes(text));
    return found.map(({ id }) => new NodeHandle(id));
  }

  getLegend(): string[] {
    return legendOf(this.chart.nodes.model);
  }

  addNode(record: NodeRecord, destination: NodeHandle): void {
    this.chart.addNewNode(record, destination.id);
  }

  /** Puts a structure below a node. Only its root can be attached. */
  attachNode(source: NodeHandle, target: NodeHandle): void {
    if (this.chart.nodes.find(source.id)?.pid !== 0)
      showMessage(frameworkText('ERR_NOT_ATTACHABLE', 'attachment not possible'));
    else this.chart.selectTargetNode(source.id, target.id);
  }

  setHighlightedNode(columns: string[] | undefined, text: string): number {
    return this.chart.highlight.setHighlightedNode(columns, text);
  }

  clearHighlightedNide(): void {
    this.chart.highlight.clearHighlightedNide();
  }

  setFocusOnNode(position: number, isNext: boolean): number {
    return this.chart.highlight.setFocusOnNode(position, isNext);
  }
}

publish('vq.orgviewcomponent.Node', NodeHandle);
publish('vq.orgviewcomponent.OrgViewPanel', function createChart() {
  return new OrgViewInterface();
});
