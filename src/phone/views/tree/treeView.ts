import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { ListValue } from '#core/store/listAnswer';
import { $ } from '#kit/document/jquery';
import { bindNodeEvents } from '#kit/document/templates/nodeEvents';
import { TreeDrawing } from '#kit/tree/treeDrawing';
import {
  childrenOf,
  depthOf,
  findNode,
  type HierarchyNode,
  prepareTree,
  type TreeNode,
} from '#kit/views/hierarchy';
import { announceDrawing } from '#kit/views/viewAnnouncements';
import { HierarchyView } from '../hierarchyView';

function slide(toggle: Element, isOpen: boolean, time: number): void {
  const lists = $(toggle).siblings('ul').stop(true, true);
  if (isOpen) lists.slideDown(time);
  else lists.slideUp(time);
}

/** Shows one hierarchy of records as a list in which levels open and close. */
export class TreeView extends HierarchyView {
  treeData?: TreeNode;
  /** The nodes below the root. */
  declare hashmap: TreeNode[];
  declare private drawing: TreeDrawing;

  protected override get kind() {
    return 'Tree';
  }

  protected override get root() {
    return this.treeData;
  }

  get initClosed(): boolean {
    return this.settings.initClosed;
  }

  protected override start(): void {
    this.drawing = new TreeDrawing(this.elem, slide, this);
    super.start();
  }

  protected override drawValue(value: ListValue<HierarchyNode>): void {
    this.renderTree(value);
  }

  renderTree(value: ListValue<HierarchyNode>): void {
    this.drawing.draw(value, this.md.md);
  }

  getHashmap(root: HierarchyNode): void {
    this.treeData = prepareTree(root, this.settings.columns);
    this.hashmap = childrenOf(this.treeData);
  }

  /** Labels a node and all below it with the values of these columns. */
  getTreeLabel(node: TreeNode, columns: string[]): TreeNode {
    return prepareTree(node, columns, node.parentNode);
  }

  /** Adds what the tree needs to a node of business code. */
  iterateNodes(node: HierarchyNode, parent?: TreeNode): TreeNode {
    return prepareTree(node, this.settings.columns, parent);
  }

  getDepth(node: TreeNode, depth?: number): number {
    return depthOf(node, depth);
  }

  /** Returns the first node with the label. */
  getNode(text: string, from = this.treeData): TreeNode | undefined {
    return from && findNode(from, (node) => node.text === text);
  }

  buildTree(markup: string): void {
    this.showContent(markup);
    if (this.initClosed) this.drawing.close();
    bindNodeEvents($(this.elem).find('[data-item-id="vq-tree_name"]'), this);
    announceDrawing(this);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'TREE' }, TreeView);
publish('vq.view.treeView', TreeView);
