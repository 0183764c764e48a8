import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { ListValue } from '#core/store/listAnswer';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import '#kit/document/gestures/longPress';
import { TreeDrawing } from '#kit/tree/treeDrawing';
import {
  childrenOf,
  depthOf,
  findNode,
  type HierarchyNode,
  prepareTree,
  type TreeNode,
  visibleColumns,
} from '#kit/views/hierarchy';
import { HierarchyWidget } from '../hierarchy/hierarchyWidget';

const names = '[data-item-id="vq-tree_name"]';

/** Switches each list on its own, so one that was folded shows again when those around it fold. */
function slide(toggle: Element, _isOpen: boolean, time: number): void {
  $(toggle).parent().find('ul').stop(true, true).slideToggle(time);
}

/** Shows one hierarchy of records as a list in which levels open and close. */
export class TreeWidget extends HierarchyWidget {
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

  protected override _init(): void {
    const { parent } = this.options;
    this.drawing = new TreeDrawing(parent, slide, this);
    listen(this, parent, 'click', names, ({ currentTarget }) => this.tap(currentTarget));
    listen(this, parent, 'longpress', names, (event) => this.press(event));
    super._init();
  }

  protected override drawValue(value: ListValue<HierarchyNode>): void {
    this.renderTree(value);
  }

  renderTree(value: ListValue<HierarchyNode>): void {
    this.treeData = undefined;
    this.drawing.draw(value, { VIEW_MD: this.listViewMD });
  }

  getHashmap(root: HierarchyNode): void {
    this.treeData = prepareTree(root, visibleColumns(this.listViewMD));
    this.hashmap = childrenOf(this.treeData);
  }

  /** Labels a record and all below it with the values of these columns. */
  getTreeLabel(record: TreeNode, columns: string[]): TreeNode {
    return prepareTree(record, columns, record.parentNode);
  }

  iterateNodes(node: HierarchyNode, parent?: TreeNode): TreeNode {
    return prepareTree(node, visibleColumns(this.listViewMD), parent);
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
  }

  private nodeOf(name: Element): TreeNode | undefined {
    return this.nodeById(name.getAttribute('menu-id') ?? '') as TreeNode | undefined;
  }

  private tap(name: Element): void {
    const node = this.nodeOf(name);
    if (node) this.raise(VWEC.NODE_CLICK, node.text, this, node);
  }

  private press(event: JQuery.TriggeredEvent): void {
    const node = this.nodeOf(event.currentTarget);
    if (!node) return;
    event.preventDefault();
    this.raise(VWEC.NODE_CONTEXT_CLICK, node.text, this, node);
    this.openMenu(event.currentTarget, node, event);
  }

  /** Places a menu of business code at the pointer. */
  setContextMenu(press: { clientX: number; clientY: number }, menu: JQuery): void {
    vq.util.setContextMenu(press, menu);
  }
}

publish('init.TreeView', TreeWidget);
