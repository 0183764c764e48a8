/*
 * Keeps one org chart in step with its nodes and with what the user does to it. The helpers for
 * folding, highlighting and events work on the same `nodes` and `drawing`, which this class
 * creates and hands to them. A change goes to the nodes first; then `render` draws the chart again
 * and restores what was folded. Clicks take the opposite way: the drawing tells which part of
 * which node was hit, and the class folds the node or opens its menu. The chart is seen on the
 * page once `setOuterDiv` has given it a place.
 */
import { showDialog } from '#core/dialogs/dialog';
import { publish } from '#core/registries/publish';
import { isArray, isString } from '#core/values/kinds';
import { htmlEncode } from '#core/values/texts';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { elementNamed } from '#kit/document/markup/controls';
import { setContent } from '../../toolkit/base/setContent';
import type { MenuLike } from '../../toolkit/menu/menuTypes';
import { ChartElements } from './drawing/chartElements';
import { ChartEvents } from './drawing/chartEvents';
import { type ChartSettings, defaultSettings, lowerLimits } from './drawing/chartSettings';
import { Folding } from './drawing/folding';
import { Highlight } from './drawing/highlight';
import { changeCss } from './drawing/styleRules';
import type { NodeRecord } from './nodes/orgNode';
import { OrgNodes } from './nodes/orgNodes';

/** Changes the look of one chart, or with colours and lines that of all charts on the page. */
export interface ChartChange extends Partial<ChartSettings> {
  /** Has the values of the node as its `data` while it is open. */
  nodeContextMenu?: MenuLike;
  /**
   * This and the three values below go into style rules rather than into the settings of the
   * chart, so they take effect without a redraw.
   */
  nodeMouseoverColor?: string;
  nodeBackgroundColor?: string;
  connectingLineStyle?: string;
  nodeBorderStyle?: string;
}

/**
 * The message is encoded so that signs in an error text appear as they are written.
 */
export function showMessage(message: string): void {
  showDialog({ dialogType: 'MESSAGE', title: 'MESSAGE', message: htmlEncode(message) });
}

/** One org chart, which may have several structures side by side. */
export class OrgViewConfig {
  /**
   * The order of these fields matters, because initializers run from top to bottom. Folding needs
   * the nodes and the drawing, and the highlight needs all three.
   */
  readonly nodes = new OrgNodes();
  readonly drawing = new ChartElements();
  readonly folding = new Folding(this.nodes, this.drawing);
  readonly highlight = new Highlight(this.nodes, this.drawing, this.folding);
  readonly events = new ChartEvents(this.nodes, this.drawing);
  /**
   * A copy, so that `configureChart` changes the lengths of this chart and not the defaults of the
   * others.
   */
  private readonly settings = { ...defaultSettings };
  private menu?: MenuLike;

  constructor() {
    // The listeners sit on the outer element and ask the drawing for the part that was hit. Nodes
    // drawn later therefore need no listeners of their own for this.
    const { element } = this.drawing;
    element.addEventListener(
      'click',
      onFirstTap(({ target }) => {
        const part = this.drawing.partAt(target);
        if (part?.kind === 'toggle') this.folding.toggle(part.id);
        if (part?.kind === 'context') this.openMenu(part.id);
      }),
    );
    element.addEventListener('contextmenu', ({ target }) => {
      const part = this.drawing.partAt(target);
      if (part?.kind === '') this.openMenu(part.id);
    });
  }

  /** The chart takes the place of what stood there. */
  setOuterDiv(place: HTMLElement | string): void {
    // A name for which there is no element leaves the chart where it is.
    const outer = isString(place) ? elementNamed(place) : place;
    if (outer) setContent(outer, this.drawing.element);
  }

  /**
   * Folding has to be restored after drawing, or a redraw would show folded nodes open again. The
   * last argument tells the drawing whether a menu exists, as nodes have a part to open it only
   * then.
   */
  render(): void {
    this.drawing.draw(this.nodes, this.settings, Boolean(this.menu));
    this.folding.reStoreSettings();
  }

  /** Takes a list of records, or a single one, and draws them. */
  addChart(reply: NodeRecord[] | NodeRecord | undefined): void {
    // An error while adding or drawing ends in a message and does not reach the caller.
    try {
      // An empty list changes nothing. A single record is added only if it has a `visibility`;
      // otherwise it is passed over.
      if (isArray(reply)) {
        if (reply.length === 0) return;
        this.nodes.func(reply);
        this.render();
        // Scrolls to the head of the first structure. This must follow `render`, since the head
        // needs its box by then.
        const [first] = this.nodes.model;
        if (first) this.drawing.showHead(first, this.settings);
      } else if (reply?.visibility !== undefined) this.addNewNode(reply, 0);
    } catch (error) {
      showMessage(`addChart=${error}`);
    }
  }

  addNewNode(record: NodeRecord, parentId: number): void {
    this.nodes.addNewNode(record, parentId);
    this.render();
  }

  /**
   * Draws again only if the nodes report a change; `deleting` does the same.
   */
  detachNodes(id: number): void {
    if (this.nodes.detachNodes(id)) this.render();
  }

  selectTargetNode(sourceId: number, targetId: number): void {
    // A text is the reason for a refusal and is shown to the user. Without one the change is done
    // and needs drawing.
    const refusal = this.nodes.selectTargetNode(sourceId, targetId);
    if (refusal) showMessage(refusal);
    else this.render();
  }

  deleting(id: number): void {
    if (this.nodes.deleting(id)) this.render();
  }

  /**
   * Entries that are missing or zero leave the present value as it is.
   */
  configureChart(change: ChartChange): void {
    const { nodeContextMenu, nodeMouseoverColor, nodeBackgroundColor } = change;
    const { chartTopMargin, connectingLineStyle, nodeBorderStyle } = change;
    const { settings } = this;
    if (nodeContextMenu) {
      this.menu = nodeContextMenu;
      // Nodes drawn before the menu was set have no part that opens it, so they are drawn again.
      this.render();
    }
    if (nodeMouseoverColor) changeCss('.nodeHover', 'backgroundColor', nodeMouseoverColor);
    if (nodeBackgroundColor) changeCss('.node', 'backgroundColor', nodeBackgroundColor);
    if (chartTopMargin) {
      settings.chartTopMargin = chartTopMargin;
      this.render();
    }
    if (connectingLineStyle) {
      changeCss('.line', 'borderLeft', connectingLineStyle);
      changeCss('.lineHori', 'borderTop', connectingLineStyle);
    }
    if (nodeBorderStyle) changeCss('.node', 'border', nodeBorderStyle);
    // The margins are stored before the loop, so a redraw caused by one of the lengths there
    // already uses them.
    settings.nodeLeftMargin = change.nodeLeftMargin || settings.nodeLeftMargin;
    settings.nodeRightMargin = change.nodeRightMargin || settings.nodeRightMargin;
    // A length must exceed its limit to be taken; one equal to it is passed over. Each accepted
    // length causes a redraw of its own.
    for (const [name, limit] of Object.entries(lowerLimits)) {
      const value = change[name as keyof typeof lowerLimits] ?? 0;
      if (value <= limit) continue;
      settings[name as keyof typeof lowerLimits] = value;
      this.render();
    }
  }

  private openMenu(id: number): void {
    const [node, box] = [this.nodes.find(id), this.drawing.part(id)];
    if (!this.menu || !node || !box) return;
    // All nodes share the one menu, so it gets the values of this node before it opens.
    this.menu.data = node.node || undefined;
    this.menu.showAt(box);
  }
}

publish('vq.orgviewcomponent.OrgViewConfig', OrgViewConfig);
