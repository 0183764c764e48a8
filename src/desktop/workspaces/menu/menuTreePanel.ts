import { textWidth } from '#core/numbers/textWidth';
import { frameworkText } from '#core/texts/frameworkText';
import { type LayoutNode, layoutTree } from '#kit/layouts/layoutTree';
import { leave } from '#kit/leaving/leave';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { type LayoutDefinition, widgetsOf } from '#metadata/holders/workspaces/definitions';
import type { Container } from '../../toolkit/base/container';
import { setTip } from '../../toolkit/tips/setTip';
import { Tree } from '../../toolkit/tree/tree';
import { type LayoutPanel, panelIdOf } from '../layouts';
import type { TabLayouts } from '../tabLayouts';
import { getNodeCls, MenuNode, nodeTypeOf } from './menuNode';

/** The width of a step in the tree, and of an icon. */
const step = 16;

/** The width that the menu leaves free. */
const spareWidth = 10;

/** Returns the layouts. One whose parent is missing stands at the top. */
function listLayouts(): LayoutDefinition[] {
  const layouts = workspaceMetadata.getLayoutsForWS();
  const ids = new Set(layouts.map(({ LAYOUT_ID }) => LAYOUT_ID));
  return layouts.map((layout) => {
    const { PARENT_LAYOUT = '' } = layout;
    return { ...layout, PARENT_LAYOUT: ids.has(PARENT_LAYOUT) ? PARENT_LAYOUT : '' };
  });
}

/**
 * Fills the menu of a workspace with a tree for each layout at the top, and opens the layout of a clicked node. The
 * first item of the panel contains the layouts, and the second one the menu.
 */
export class MenuTreePanel {
  readonly menuPanel: Container;

  constructor({ menuPanel }: { menuPanel: Container }) {
    this.menuPanel = menuPanel;
    const layouts = listLayouts();
    for (const branch of layoutTree(layouts, Number.POSITIVE_INFINITY)) {
      const root = this.grow(branch, layouts);
      this.menuPane.add(this.createNewTree(root));
      // Set after the tree has been made, since the width for a name depends on the depth of its node.
      root.cascade((node) => this.setAdditionalAttributes(node as MenuNode, node.text));
    }
  }

  createNewTree(root: MenuNode): Tree {
    return new Tree({
      root,
      oneOpenBranch: true,
      hasArrows: frameworkText('USE_ARROWS_FOR_MENU') === 'Y',
      cls: 'wux-menu-panel-wrap',
    });
  }

  /** Makes the node of a layout. One without widgets only groups others, so a click on it opens nothing. */
  createNode(nodeType: string, id: string, label: string, clickRequired: string): MenuNode {
    const opensLayout = clickRequired === 'Y';
    const click = opensLayout ? this.leafClick : this.performHighlightOperations;
    return new MenuNode({
      id,
      nodeType,
      opensLayout,
      text: frameworkText(label, label),
      iconCls: getNodeCls(nodeType, 'ICON'),
      cls: 'x-node-wux',
      expanded: nodeType === 'PARENT' && frameworkText('PARENT_EXPANDED') === 'Y',
      opensOnClick: true,
      listeners: { click: (node: MenuNode) => click.call(this, node) },
    });
  }

  getNodeCls(nodeType: string, kind: string): string | undefined {
    return getNodeCls(nodeType, kind);
  }

  /** The user may be asked first whether to leave the layout on show, whose node stays selected until then. */
  leafClick(node: MenuNode): false {
    leave(() => this.openLayout(node), this.getLayoutPane().element);
    return false;
  }

  private openLayout(node: MenuNode): void {
    if (!node.qtip) this.addTip(node, node.text);
    this.performHighlightOperations(node);
    node.tree?.select(node);
    const [panel] = this.getLayoutPane().find('itemId', panelIdOf(node.id)) as LayoutPanel[];
    const layouts = panel?.owner as TabLayouts | undefined;
    // A layout that is already open is shown again. Before the drawing none is open, and this one becomes the first.
    if (layouts?.rendered && layouts.getActiveTab() === panel) panel?.fireEvent('activate', panel);
    else if (panel) layouts?.setActiveTab(panel);
  }

  performHighlightOperations(node: MenuNode): void {
    this.doHighlight(this.getHighlightedNode(), node);
  }

  /** Marks the node of a layout that was opened without a click on it, and opens the nodes above. */
  followLayout(layoutId: string): void {
    const node = this.findTreeNode(layoutId);
    if (!node || node.isHighlighted) return;
    for (let above = node.parentNode; above; above = above.parentNode) above.expand();
    this.performHighlightOperations(node);
    node.tree?.select(node);
  }

  doHighlight(previous?: MenuNode, node?: MenuNode): void {
    if (previous) this.removeHighlight(previous);
    if (node) this.highlightActiveNode(node);
  }

  highlightActiveNode(node: MenuNode): void {
    node.isHighlighted = true;
    node.element.classList.add(getNodeCls(node.nodeType, 'HIGHLIGHT') ?? '');
    node.element.ariaCurrent = 'page';
  }

  removeHighlight(node: MenuNode): void {
    node.isHighlighted = false;
    node.element.classList.remove(getNodeCls(node.nodeType, 'HIGHLIGHT') ?? '');
    node.element.ariaCurrent = null;
  }

  findTreeNode(layoutId: string): MenuNode | undefined {
    const nodes = this.trees.map((tree) => tree.nodeById(layoutId));
    return nodes.find((node) => node !== undefined) as MenuNode | undefined;
  }

  getHighlightedNode(): MenuNode | undefined {
    const selected = this.trees.map(({ selectedNode }) => selectedNode as MenuNode | undefined);
    return selected.find((node) => node?.isHighlighted);
  }

  /** Adds a tip to a name that is too long. */
  setAdditionalAttributes(node: MenuNode, label = ''): void {
    const indent = (node.getDepth() + 1) * step;
    const room = Number(this.menuPane.width) - spareWidth;
    if (indent + textWidth(label, { css: 'x-node-wux' }) + step <= room) return;
    node.contentHidden = true;
    this.addTip(node, label);
  }

  getLayoutPane(): Container {
    return this.menuPanel.items[0] as Container;
  }

  get trees(): Tree[] {
    return this.menuPane.items as Tree[];
  }

  private get menuPane(): Container {
    return this.menuPanel.items[1] as Container;
  }

  private grow({ ID, text, INDEX, PARENT_ID, CHILDREN }: LayoutNode, layouts: LayoutDefinition[]) {
    const layout = layouts[INDEX];
    const nodeType = nodeTypeOf(PARENT_ID !== '', layout?.IS_PARENT_IND === 'Y');
    const node = this.createNode(nodeType, ID, text, widgetsOf(layout).length ? 'Y' : 'N');
    node.appendChild(CHILDREN.map((child): MenuNode => this.grow(child, layouts)));
    return node;
  }

  private addTip(node: MenuNode, tip?: string): void {
    node.qtip = tip;
    setTip(node.element, tip);
  }
}
