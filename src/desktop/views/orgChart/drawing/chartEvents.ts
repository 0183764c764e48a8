/*
 * Listens on the root element of the chart, which stays when its contents are redrawn, so
 * listeners and callbacks need no renewal. Each event is traced to the part it happened in, and
 * the callback registered for its name gets the data of that part's node.
 */
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import type { NodeData } from '../nodes/orgNode';
import type { OrgNodes } from '../nodes/orgNodes';
import type { ChartElements, ChartPart } from './chartElements';

export type NodeCallback = (data: NodeData) => void;

const eventTypes = [
  'click',
  'dblclick',
  'mousedown',
  'mousemove',
  'mouseout',
  'mouseover',
  'mouseup',
] as const;

const bindable: string[] = eventTypes.map((type) => `on${type}`);
const rightButton = 2;

/** Passes on what the user does with nodes, and with the arrows into them. It outlives each drawing. */
export class ChartEvents {
  /**
   * Keys are lower-case names such as "onclick". A name has one callback, and a later one replaces
   * it.
   */
  private readonly onNode = new Map<string, NodeCallback>();
  private readonly onLine = new Map<string, NodeCallback>();

  constructor(
    private readonly nodes: OrgNodes,
    private readonly drawing: ChartElements,
  ) {
    const { element } = drawing;
    for (const type of eventTypes) {
      element.addEventListener(
        type,
        onFirstTap((event: MouseEvent) => this.dispatch(event)),
      );
    }
    element.addEventListener('keydown', (event) => this.press(event));
    element.addEventListener('contextmenu', (event) => this.openByKey(event));
  }

  nodeEventHandler(name: string, callback: NodeCallback): void {
    const event = name.toLowerCase();
    // "contextclick" is no browser event, so it is allowed by name. Unknown names are ignored.
    if (event === 'contextclick' || bindable.includes(event)) this.onNode.set(event, callback);
  }

  lineEventHandler(name: string, callback: NodeCallback): void {
    const event = name.toLowerCase();
    if (bindable.includes(event)) this.onLine.set(event, callback);
  }

  private dispatch(event: MouseEvent): void {
    const part = this.drawing.partAt(event.target);
    if (!part) return;
    const name = `on${event.type}`;
    if (part.kind === 'arrow') this.call(this.onLine.get(name), part);
    if (part.kind !== '') return;
    if (event.type === 'mouseover') part.element.classList.add('nodeHover');
    if (event.type === 'mouseout') part.element.classList.remove('nodeHover');
    const callback = this.onNode.get(name);
    // A right click is passed on as a context click only if the mouse event itself has a callback,
    // which is then not called.
    const isContextClick = callback && event.button === rightButton;
    this.call(isContextClick ? this.onNode.get('contextclick') : callback, part);
  }

  private press(event: KeyboardEvent): void {
    const part = this.drawing.partAt(event.target);
    // Keys pressed in a link or field inside the node's markup keep their own effect, since only
    // the box itself counts.
    if (event.target !== part?.element || part?.kind !== '') return;
    if (event.key !== 'Enter' && event.key !== ' ') return;
    // The space bar would otherwise scroll the page.
    event.preventDefault();
    // Takes the same way as a mouse click, so `onclick` callbacks serve both.
    part.element.click();
  }

  /** The mouse has told of its press already. */
  private openByKey(event: MouseEvent): void {
    const part = this.drawing.partAt(event.target);
    if (part?.kind === '' && event.button !== rightButton) {
      this.call(this.onNode.get('contextclick'), part);
    }
  }

  private call(callback: NodeCallback | undefined, { id }: ChartPart): void {
    // The node is looked up at the time of the event, and nothing is called if it is gone.
    const node = callback && this.nodes.find(id);
    if (node) callback(node.node);
  }
}
