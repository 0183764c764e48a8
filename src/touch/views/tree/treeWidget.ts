import { isSecondTap } from '#core/events/secondTap';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { ListValue } from '#core/store/listAnswer';
import { readListValue } from '#core/store/listAnswer';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import '#kit/document/gestures/longPress';
import { markOpen } from '#kit/tree/markOpen';
import { drawTemplate } from '#kit/views/drawTemplate';
import {
  childrenOf,
  findNode,
  type HierarchyNode,
  prepareTree,
  type TreeNode,
  visibleColumns,
} from '#kit/views/hierarchy';
import { isEntitled, noDataText, notEntitledText } from '#kit/views/viewTexts';
import { clearContent } from '../../widgets/clearContent';
import { HierarchyWidget } from '../hierarchy/hierarchyWidget';

const slideTime = 500;
const nameMark = '[data-item-id="vq-tree_name"]';

/** Shows one hierarchy of records as a list in which levels open and close. */
export class TreeWidget extends HierarchyWidget {
  declare treeData?: TreeNode;
  /** Holds the nodes of the first level. */
  declare hashmap: TreeNode[];

  protected override get kind() {
    return 'Tree';
  }

  protected override get root() {
    return this.treeData;
  }

  protected override _init(): void {
    const { parent } = this.options;
    listen(this, parent, 'click', (event) => this.tap(event.target, isSecondTap(event)));
    listen(this, parent, 'longpress', (event) => this.press(event));
    super._init();
  }

  protected override drawValue(value: ListValue<HierarchyNode>): void {
    this.renderTree(value);
  }

  renderTree(value: ListValue<HierarchyNode>): void {
    const { listViewMD } = this;
    const { records, additionalData } = readListValue(value);
    const [root] = records;
    this.treeData = undefined;
    if (!isEntitled({ VIEW_MD: listViewMD }, additionalData)) {
      this.showText(notEntitledText(listViewMD));
    } else if (!root) this.showText(noDataText(listViewMD));
    else {
      this.getHashmap(root);
      drawTemplate('treeView.vqtpl', this.treeData, this.whileAlive(this.buildTree.bind(this)));
    }
  }

  getHashmap(root: HierarchyNode): void {
    this.treeData = prepareTree(root, visibleColumns(this.listViewMD));
    this.hashmap = childrenOf(this.treeData);
  }

  /** Returns the first node with the label. */
  getNode(text: string, from = this.treeData): TreeNode | undefined {
    return from && findNode(from, (node) => node.text === text);
  }

  buildTree(markup: string): void {
    const { parent } = this.options;
    clearContent(parent);
    $(parent).append(markup);
  }

  private nodeAt(target: Element): { name: HTMLElement; node: TreeNode } | undefined {
    const name = target.closest<HTMLElement>(nameMark);
    const node = name && (this.nodeById(name.getAttribute('menu-id') ?? '') as TreeNode);
    return node ? { name, node } : undefined;
  }

  private tap(target: Element, isSecond: boolean): void {
    const toggle = target.closest('[data-item-id="vq-tree_toggle"]');
    if (toggle) {
      // It would fold again what the first tap has opened.
      if (isSecond) return;
      markOpen(toggle, toggle.matches('.flaticon-expand'));
      // A list that was folded on its own shows again when those around it fold.
      $(toggle).parent().find('ul').stop(true, true).slideToggle(slideTime);
      return;
    }
    const { node } = this.nodeAt(target) ?? {};
    if (node) this.raise(VWEC.NODE_CLICK, node.text, this, node);
  }

  private press(event: JQuery.TriggeredEvent): void {
    const { name, node } = this.nodeAt(event.target) ?? {};
    if (!name || !node) return;
    event.preventDefault();
    this.raise(VWEC.NODE_CONTEXT_CLICK, node.text, this, node);
    this.openMenu(name, node, event);
  }

  /** Places a menu at the pointer. Business code may have a menu of its own. */
  setContextMenu(press: { clientX: number; clientY: number }, menu: JQuery): void {
    vq.util.setContextMenu(press, menu);
  }
}

publish('init.TreeView', TreeWidget);
