/*
 * Draws an organisation chart as flat, absolutely sized elements inside one `div`, and finds them
 * again by id. A drawing first gives the nodes their coordinates, then adds boxes, buttons and
 * lines, and colours the lines last. Each element is registered under a prefix plus the id of its
 * node, and this register serves the later changes, such as hiding parts or relabelling a toggle.
 * A new drawing discards all elements, so such changes have to be applied again after it.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { htmlDecode } from '#core/values/texts';
import { isMirrored } from '../../../toolkit/base/isMirrored';
import { setContent } from '../../../toolkit/base/setContent';
import { setTip } from '../../../toolkit/tips/setTip';
import type { OrgNode } from '../nodes/orgNode';
import type { OrgNodes } from '../nodes/orgNodes';
import type { ChartSettings } from './chartSettings';
import { lineClasses, plainLines } from './lineClasses';
import { marginPlaces, type Place, placeNodes } from './placeNodes';
import './orgChart.css';

/** A collapsed node looks like the first one of a pile. */
const shadowSteps = { shadow_j: 6, shadow_i: 3 };
const arrow = { width: 14, height: 9 };
/**
 * The gap is measured from the lower edge of the box to the button.
 */
const toggle = { size: 20, gap: 8 };
const iconSize = 20;

/** Tells what an element of a chart belongs to. */
export interface ChartPart {
  /** Is empty for the box of a node, and else the start of the element's id. */
  kind: string;
  id: number;
  element: HTMLElement;
}

/** Holds the elements of one chart. Other charts may have the same ids, so they are looked up here only. */
export class ChartElements {
  readonly element = document.createElement('div');
  private readonly parts = new Map<string, HTMLElement>();
  /**
   * The edge from which `start` is measured. It is set anew for each drawing, so all parts of one
   * drawing use the same edge.
   */
  private side: 'left' | 'right' = 'left';

  constructor() {
    this.element.className = 'vq-org-chart';
  }

  /** Draws all nodes and lines anew. */
  draw(nodes: OrgNodes, settings: ChartSettings, hasMenu: boolean): void {
    this.side = isMirrored(document.body) ? 'right' : 'left';
    this.parts.clear();
    setContent(this.element, '');
    // Without this, a chart that has become empty would keep the width and height of the drawing
    // before.
    this.element.removeAttribute('style');
    if (nodes.model.length === 0) return;
    // Must come first, since the boxes, lines and margins below are computed from the `x` and `y`
    // of the nodes.
    placeNodes(nodes, settings);
    const children = nodes.childrenById();
    for (const node of nodes.model) {
      const below = children.get(node.id) ?? [];
      this.addBox(node, settings, hasMenu);
      // A root has no parent id, so neither a line nor an arrow leads into it.
      if (node.pid) this.addLineInto(node, settings);
      if (below.length > 0) this.addLinesBelow(node, below, settings);
    }
    const { bottomMargin, rightMargin } = marginPlaces(nodes, settings);
    this.add('bottomMargin', 'bMargin', bottomMargin).textContent = '\u00a0';
    this.add('rightMargin', 'rMargin', rightMargin);
    this.element.style.width = `${rightMargin.start + rightMargin.width}px`;
    this.element.style.height = `${bottomMargin.top + bottomMargin.height}px`;
    this.caterLineColor(nodes);
  }

  /** Gives the lines the look of the structures that they belong to. */
  caterLineColor(nodes: OrgNodes): void {
    for (const [id, className] of lineClasses(nodes)) {
      const line = this.parts.get(id);
      // This replaces the whole class, including the plain one that the line was drawn with.
      if (line) line.className = className;
    }
  }

  part(id: string | number): HTMLElement | undefined {
    return this.parts.get(String(id));
  }

  /** Returns the part in which an event has happened. The markup of a node may have elements of any kind. */
  partAt(target: EventTarget | null): ChartPart | undefined {
    let element = target as HTMLElement | null;
    // Climbs to the direct child of the chart. It ends with null if the target is the chart itself
    // or lies outside it.
    while (element && element.parentElement !== this.element) element = element.parentElement;
    // The id is split before its digits: "toggle12" gives the kind "toggle" and the node 12, and
    // "12" gives an empty kind. The margins have no digits, so they count as no part.
    const [, kind = '', id] = /^(\D*)(\d+)$/.exec(element?.id ?? '') ?? [];
    return element && id ? { kind, id: Number(id), element } : undefined;
  }

  /**
   * Takes full ids with their prefix. Those that have not been drawn are skipped.
   */
  setShown(ids: string[], isShown: boolean): void {
    for (const id of ids) {
      const part = this.parts.get(id);
      if (part) part.hidden = !isShown;
    }
  }

  scrollTo({ x, y }: Pick<OrgNode, 'x' | 'y'>): void {
    // In a mirrored page the scroll position starts at 0 on the right and becomes negative towards
    // the left.
    this.scroller?.scrollTo({ left: this.side === 'left' ? x : -x, top: y });
  }

  /** Shows the head of the chart with this node in the middle. A wide chart would open far beside it. */
  showHead({ x }: OrgNode, { nodeWidth }: ChartSettings): void {
    const { clientWidth = 0 } = this.scroller ?? {};
    // With x = 400, a node width of 100 and a visible width of 500, the chart scrolls to 200. The
    // view then reaches from 200 to 700, and its middle, 450, is that of the node. A negative
    // result is cut to 0 by the browser.
    this.scrollTo({ x: x + (nodeWidth - clientWidth) / 2, y: 0 });
  }

  /** The box around the chart's place. */
  private get scroller(): HTMLElement | null | undefined {
    return this.element.parentElement?.parentElement;
  }

  private addBox(node: OrgNode, settings: ChartSettings, hasMenu: boolean): void {
    const { id, x, y, toolTip, uniqueness } = node;
    const { nodeWidth: width, nodeHeight: height } = settings;
    // The shadows precede their box in the document and stay hidden until they are shown by id.
    for (const [name, step] of Object.entries(shadowSteps)) {
      const place = { start: x + step, top: y + step, width, height };
      this.add(`${name}${id}`, 'vq-org-shadow', place).hidden = true;
    }
    // The bare id without a prefix is what makes `partAt` report an empty kind for a box.
    const box = this.add(String(id), 'node', { start: x, top: y, width, height });
    // A `div` takes no focus by itself, and without it no key press would reach the box.
    box.tabIndex = 0;
    box.role = 'button';
    setContent(box, node.text);
    if (toolTip) setTip(box, htmlDecode(toolTip));
    const corner = { top: y, width: iconSize, height: iconSize };
    if (hasMenu) {
      const place = { ...corner, start: x + width - iconSize };
      const button = this.addButton(`context${id}`, place);
      button.ariaHasPopup = 'menu';
      button.ariaLabel = frameworkText('LBL_MENU', 'Menu');
    }
    // The value is a string, so a node without one is marked as repeated, too.
    const isRepeated = uniqueness !== 'true';
    if (isRepeated) this.add(`repeated${id}`, 'vq-org-repeated', { ...corner, start: x });
  }

  private addLineInto({ id, x, y }: OrgNode, { nodeWidth, interLevel }: ChartSettings): void {
    const middle = x + nodeWidth / 2;
    const height = interLevel / 2;
    // Fills the lower half of the space between two levels. With y = 200 and a space of 40, it
    // runs from 180 to 200, and the parent's own line fills the 20 above.
    const line = { start: middle, top: y - height, width: 0, height };
    this.add(`sblock${id}`, plainLines.vertical, line);
    const place = { ...arrow, start: middle - arrow.width / 2, top: y - arrow.height };
    this.add(`arrow${id}`, 'vq-org-arrow', place);
  }

  private addLinesBelow({ id, x, y }: OrgNode, below: OrgNode[], settings: ChartSettings): void {
    const { nodeWidth, nodeHeight, interLevel } = settings;
    const middle = x + nodeWidth / 2;
    const [top, height] = [y + nodeHeight, interLevel / 2];
    this.add(`fblock${id}`, plainLines.vertical, { start: middle, top, width: 0, height });
    // The children must be in the order of their `x`, since the line spans from the middle of the
    // first to that of the last. With children at 0 and 300 and a node width of 100, it starts at
    // 50 and is 300 wide. A single child gives a width of 0.
    const [first = x, last = x] = [below[0]?.x, below.at(-1)?.x];
    const across = { start: first + nodeWidth / 2, top: top + height, width: last - first };
    this.add(`hori${id}`, plainLines.horizontal, { ...across, height: 0 });
    const { size, gap } = toggle;
    const place = { start: middle - size / 2, top: top + gap, width: size, height: size };
    this.addButton(`toggle${id}`, place);
    // Each drawing starts unfolded, whatever the button said before.
    this.showFolded(id, false);
  }

  /** Says on a node's button what it does now. */
  showFolded(id: number, isFolded: boolean): void {
    const button = this.part(`toggle${id}`);
    if (!button) return;
    button.ariaExpanded = String(!isFolded);
    button.ariaLabel = isFolded
      ? frameworkText('LBL_EXPAND', 'Expand')
      : frameworkText('LBL_COLLAPSE', 'Collapse');
  }

  private addButton(id: string, place: Place): HTMLElement {
    const button = this.add(id, 'vq-org-button', place, 'button');
    // Keeps a click from submitting a form around the chart.
    button.setAttribute('type', 'button');
    return button;
  }

  private add(id: string, className: string, place: Place, tagName = 'div'): HTMLElement {
    const part = document.createElement(tagName);
    const { start, top, width, height } = place;
    Object.assign(part, { id, className });
    Object.assign(part.style, {
      [this.side]: `${start}px`,
      top: `${top}px`,
      width: `${width}px`,
      height: `${height}px`,
    });
    // The key equals the element's own id, so a part found through an event can also be looked up
    // by name.
    this.parts.set(id, part);
    this.element.append(part);
    return part;
  }
}
