import { isSecondTap } from '#core/events/secondTap';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { ListValue } from '#core/store/listAnswer';
import { readListValue } from '#core/store/listAnswer';
import { $ } from '#kit/document/jquery';
import { bindNodeEvents } from '#kit/document/nodeEvents';
import { markOpen } from '#kit/tree/markOpen';
import {
  childrenOf,
  findNode,
  type HierarchyNode,
  prepareTree,
  type TreeNode,
} from '#kit/views/hierarchy';
import { announceDrawing } from '#kit/views/viewAnnouncements';
import { isEntitled, notEntitledText } from '#kit/views/viewTexts';
import { HierarchyView } from '../hierarchyView';

const slideTime = 500;

/** Opens or folds what stands below a node. */
function fold(toggle: Element, isOpen: boolean, time: number): void {
  markOpen(toggle, isOpen);
  const lists = $(toggle).siblings('ul').stop(true, true);
  if (isOpen) lists.slideDown(time);
  else lists.slideUp(time);
}

/** Shows one hierarchy of records as a list in which levels open and close. */
export class TreeView extends HierarchyView {
  declare treeData?: TreeNode;
  /** Holds the nodes of the first level. */
  declare hashmap: TreeNode[];

  protected override get kind() {
    return 'Tree';
  }

  protected override get root() {
    return this.treeData;
  }

  get initClosed(): boolean {
    return this.settings.initClosed;
  }

  protected override drawValue(value: ListValue<HierarchyNode>): void {
    this.renderTree(value);
  }

  renderTree(value: ListValue<HierarchyNode>): void {
    const { records, additionalData } = readListValue(value);
    const [root] = records;
    if (!isEntitled(this.md.md, additionalData)) this.showText(notEntitledText(this.viewMd));
    else if (!root) this.showNoData();
    else {
      this.getHashmap(root);
      this.draw('treeView.vqtpl', this.treeData, (markup) => this.buildTree(markup));
    }
  }

  getHashmap(root: HierarchyNode): void {
    this.treeData = prepareTree(root, this.settings.columns);
    this.hashmap = childrenOf(this.treeData);
  }

  /** Returns the first node with the label. */
  getNode(text: string, from = this.treeData): TreeNode | undefined {
    return from && findNode(from, (node) => node.text === text);
  }

  buildTree(markup: string): void {
    const place = $(this.elem).empty().prop('innerHTML', markup);
    const toggles = place.find('[data-item-id="vq-tree_toggle"]');
    if (this.initClosed) for (const toggle of toggles) fold(toggle, false, 0);
    toggles.on('click', ({ currentTarget, detail }) => {
      // The second of two hasty taps would fold again what the first has opened.
      if (isSecondTap({ detail })) return;
      fold(currentTarget, currentTarget.matches('.flaticon-expand'), slideTime);
    });
    bindNodeEvents(place.find('[data-item-id="vq-tree_name"]'), this);
    announceDrawing(this);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'TREE' }, TreeView);
publish('vq.view.treeView', TreeView);
