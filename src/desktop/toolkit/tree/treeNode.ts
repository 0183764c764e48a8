import { id } from '#core/values/ids';
import { Emitter, type EmitterSettings } from '../base/emitter';
import { createPicture } from '../base/picture';
import { setTip } from '../tips/setTip';
import type { Tree } from './tree';

export interface TreeNodeSettings extends EmitterSettings {
  id?: string;
  text?: string;
  iconCls?: string;
  cls?: string;
  qtip?: string;
  expanded?: boolean;
  /** A click anywhere on its row opens or closes the node. */
  opensOnClick?: boolean;
  /** A leaf never opens. As in the records of the server, only the text "true" makes one. */
  leaf?: unknown;
}

/** The elements of a node on the page: its entry in the list, with its own row and the list of its children. */
interface Drawing {
  entry: HTMLElement;
  row: HTMLElement;
  branch: HTMLElement;
}

const nodes = new WeakMap<Element, TreeNode>();

/** Returns the node in whose row an element stands. */
export const nodeAt = (element: Element): TreeNode | undefined =>
  nodes.get(element.closest('[role=treeitem]') ?? element);

function createPart(name: string, role: string): HTMLElement {
  const part = document.createElement(name);
  part.role = role;
  return part;
}

/**
 * A node of a tree. It can get children, be opened and be marked before its tree is drawn. It fires "click" (node,
 * event).
 */
export class TreeNode extends Emitter {
  declare id: string;
  text?: string;
  iconCls?: string;
  cls?: string;
  qtip?: string;
  expanded?: boolean;
  opensOnClick?: boolean;
  /** The settings from which the node was made, with all other members. */
  declare attributes: TreeNodeSettings & Record<string, unknown>;
  parentNode?: TreeNode;
  declare childNodes: TreeNode[];
  /** Set on the root only. */
  ownTree?: Tree;
  private drawing?: Drawing;

  constructor(settings?: TreeNodeSettings | (TreeNodeSettings & Record<string, unknown>)) {
    super(settings);
  }

  override construct(settings: TreeNodeSettings = {}): void {
    super.construct(settings);
    this.id ||= id();
    this.attributes = { ...settings };
    this.childNodes = [];
  }

  get tree(): Tree | undefined {
    return this.parentNode ? this.parentNode.tree : this.ownTree;
  }

  /** The node's row. It is made when it is first needed, since most rows of a large tree are never seen. */
  get element(): HTMLElement {
    return this.draw().row;
  }

  /** The element of the node with all that lies below it. */
  get entry(): HTMLElement {
    return this.draw().entry;
  }

  appendChild(given: TreeNode | TreeNode[]): void {
    for (const node of [given].flat()) {
      node.parentNode = this;
      this.childNodes.push(node);
      node.cascade((below) => below.indent());
    }
    this.update();
  }

  /** Replaces all nodes below this one. */
  replaceChildren(nodes: TreeNode[]): void {
    const { tree, drawing, childNodes } = this;
    if (drawing) tree?.leaveBranch(this, drawing.branch);
    this.childNodes = [];
    for (const child of childNodes) child.cascade((below) => below.destroy());
    drawing?.branch.replaceChildren();
    this.appendChild(nodes);
    tree?.onNewNodes();
  }

  isLeaf(): boolean {
    return this.attributes.leaf === 'true';
  }

  hasChildNodes(): boolean {
    return !this.isLeaf() && this.childNodes.length > 0;
  }

  /** The root has the depth 0. */
  getDepth(): number {
    return this.parentNode ? this.parentNode.getDepth() + 1 : 0;
  }

  expand(): void {
    if (this.tree?.oneOpenBranch && this.hasChildNodes()) {
      for (const other of this.parentNode?.childNodes ?? []) if (other !== this) other.collapse();
    }
    this.expanded = true;
    this.update();
  }

  collapse(): void {
    this.expanded = false;
    // The tab stop may be inside the branch, which is about to be hidden.
    if (this.drawing) this.tree?.leaveBranch(this, this.drawing.branch);
    this.update();
  }

  toggle(): void {
    if (this.expanded) this.collapse();
    else this.expand();
  }

  /** Visits this node and all below it. */
  cascade(visitor: (node: TreeNode) => void): void {
    visitor(this);
    for (const child of this.childNodes) child.cascade(visitor);
  }

  private draw(): Drawing {
    if (this.drawing) return this.drawing;
    const { text = '', iconCls, cls = '', qtip } = this;
    const entry = createPart('li', 'none');
    const row = createPart('div', 'treeitem');
    const branch = createPart('ul', 'group');
    const name = document.createElement('span');
    name.className = 'vq-tree-text';
    name.textContent = text;
    row.className = `vq-tree-row ${cls}`.trim();
    row.tabIndex = -1;
    row.append(createPicture('vq-tree-expander'), name);
    if (iconCls) name.before(createPicture(iconCls));
    if (qtip) setTip(row, qtip);
    branch.id = id();
    entry.append(row);
    nodes.set(row, this);
    this.drawing = { entry, row, branch };
    this.indent();
    this.update();
    return this.drawing;
  }

  private indent(): void {
    this.drawing?.row.style.setProperty('--depth', String(this.getDepth()));
  }

  /** Shows whether the node is open. Its children are drawn when it opens for the first time. */
  private update(): void {
    if (!this.drawing) return;
    const { entry, row, branch } = this.drawing;
    const hasChildren = this.hasChildNodes();
    const isOpen = hasChildren && Boolean(this.expanded);
    row.ariaExpanded = hasChildren ? String(isOpen) : null;
    branch.classList.toggle('x-hidden', !isOpen);
    if (!isOpen) return;
    row.setAttribute('aria-owns', branch.id);
    if (!branch.parentElement) entry.append(branch);
    for (const child of this.childNodes.slice(branch.childElementCount)) {
      branch.append(child.entry);
    }
  }
}
