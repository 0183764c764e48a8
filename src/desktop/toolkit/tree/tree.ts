import { registerType } from '../base/component';
import { moveFocus, sideStep } from '../keys/moveFocus';
import { Panel } from '../panel/panel';
import type { PanelSettings } from '../panel/panelTypes';
import type { TreeLoader } from './treeLoader';
import { nodeAt, type TreeNode } from './treeNode';
import './tree.css';

export interface TreeSettings extends PanelSettings {
  root: TreeNode;
  /** With false the tree begins with the nodes below the root, which is then always open. */
  showsRoot?: boolean;
  /** Loads the nodes below the root. */
  loader?: TreeLoader;
  /** If true, arrows replace the signs plus and minus. */
  hasArrows?: boolean;
  /** If true, a node that opens closes the others beside it. */
  oneOpenBranch?: boolean;
}

/**
 * Shows nodes below one another, which the user opens, closes and clicks. It fires "click" and "contextmenu"
 * (node, event).
 */
export class Tree extends Panel {
  declare root: TreeNode;
  showsRoot?: boolean;
  loader?: TreeLoader;
  hasArrows?: boolean;
  oneOpenBranch?: boolean;
  selectedNode?: TreeNode;
  declare private list: HTMLElement;

  constructor(settings: TreeSettings) {
    super(settings);
  }

  override initComponent(): void {
    super.initComponent();
    this.root.ownTree = this;
    this.addClass(this.hasArrows ? 'vq-tree vq-tree-arrows' : 'vq-tree');
    if (!this.hidesRoot) return;
    this.addClass('vq-tree-rootless');
    this.root.expanded = true;
  }

  override afterRender(): void {
    this.list = document.createElement('ul');
    this.list.role = 'tree';
    this.list.ariaLabel = this.title ?? this.root.text ?? null;
    this.list.append(this.root.entry);
    this.body.append(this.list);
    this.leadTabTo((this.selectedNode ?? this.firstNode).element);
    super.afterRender();
    this.reload();
  }

  override initEvents(): void {
    super.initEvents();
    this.listen(this.list, 'keydown', (event) => this.onKey(event));
    this.listen(this.list, 'click', (event) => {
      const target = event.target as Element;
      const node = nodeAt(target);
      if (node?.hasChildNodes() && target.matches('.vq-tree-expander')) node.toggle();
      else if (node) this.press(node, event);
    });
    this.listen(this.list, 'contextmenu', (event) => {
      const node = nodeAt(event.target as Element);
      if (node) this.fireEvent('contextmenu', node, event);
    });
  }

  override onDestroy(): void {
    super.onDestroy();
    this.root.cascade((node) => node.destroy());
    this.loader?.destroy();
  }

  /** Replaces the nodes below the root with those that the server sends now. */
  reload(): void {
    this.loader?.load(this.root);
  }

  nodeById(id: string): TreeNode | undefined {
    const found: TreeNode[] = [];
    this.root.cascade((node) => {
      if (node.id === id) found.push(node);
    });
    return found[0];
  }

  /** Marks a node as the selected one, without a click. */
  select(node: TreeNode): void {
    if (this.isDestroyed) return;
    if (this.selectedNode) this.selectedNode.element.ariaSelected = null;
    this.selectedNode = node;
    node.element.ariaSelected = 'true';
    if (node.element.checkVisibility()) this.leadTabTo(node.element);
  }

  collapseAll(): void {
    this.root.cascade((node) => node.collapse());
  }

  /** Before a branch closes, moves the focus and the tab stop from inside it to its own node. */
  leaveBranch({ element }: TreeNode, branch: HTMLElement): void {
    if (branch.querySelector('[tabindex="0"]')) this.leadTabTo(element);
    if (branch.contains(document.activeElement)) element.focus();
  }

  /** If the selected node has been replaced, the tree gets a new tab stop. */
  onNewNodes(): void {
    if (this.selectedNode?.hasEnded) this.selectedNode = undefined;
    if (!this.list) return;
    const isOutOfSight = (row: HTMLElement) => row === this.root.element && this.hidesRoot;
    if (this.rows.some((row) => row.tabIndex === 0 && !isOutOfSight(row))) return;
    this.leadTabTo(this.firstNode.element);
  }

  private get hidesRoot(): boolean {
    return this.showsRoot === false;
  }

  private get firstNode(): TreeNode {
    return (this.hidesRoot && this.root.childNodes[0]) || this.root;
  }

  private get rows(): HTMLElement[] {
    return [...this.list.querySelectorAll<HTMLElement>('[role=treeitem]')];
  }

  private leadTabTo(row: HTMLElement): void {
    for (const other of this.rows) other.tabIndex = other === row ? 0 : -1;
  }

  /**
   * Raises the event before the node is selected, so that listeners can still see the earlier selection. A listener of
   * the node that returns false selects it by itself.
   */
  private press(node: TreeNode, event: Event): void {
    if (node.opensOnClick && node.hasChildNodes()) node.toggle();
    const isSelected = node.fireEvent('click', node, event);
    this.fireEvent('click', node, event);
    if (isSelected) this.select(node);
  }

  private onKey(event: KeyboardEvent): void {
    const node = nodeAt(event.target as Element);
    const step = sideStep(event);
    const isPress = event.key === 'Enter' || event.key === ' ';
    if (!node || (!step && !isPress)) {
      moveFocus(event, this.rows);
      return;
    }
    event.preventDefault();
    event.stopPropagation();
    if (isPress) this.press(node, event);
    else this.stepAside(node, step > 0);
  }

  /** Opens a branch or enters it, and on the way back closes it or leaves it. */
  private stepAside(node: TreeNode, isForward: boolean): void {
    const isOpen = node.hasChildNodes() && node.expanded;
    if (isForward && !isOpen) node.expand();
    else if (!isForward && isOpen) node.collapse();
    else this.focusRow(isForward ? node.childNodes[0] : node.parentNode);
  }

  private focusRow(node: TreeNode | undefined): void {
    if (!node || (node === this.root && this.hidesRoot)) return;
    this.leadTabTo(node.element);
    node.element.focus();
  }
}

registerType('tree', Tree);
