import type { OrgNode } from '../nodes/orgNode';
import type { OrgNodes } from '../nodes/orgNodes';
import type { ChartElements } from './chartElements';

const shadows = (id: number) => [`shadow_i${id}`, `shadow_j${id}`];

/** Returns all that leads to a node or shows it. */
const partsOf = ({ id, pid }: OrgNode) => [
  ...['', 'context', 'repeated', 'toggle', 'sblock', 'arrow'].map((kind) => `${kind}${id}`),
  ...[`fblock${pid}`, `hori${pid}`],
];

/** Hides what stands below a node, and shows it again. */
export class Folding {
  constructor(
    private readonly nodes: OrgNodes,
    private readonly drawing: ChartElements,
  ) {}

  collapser(id: number): void {
    for (const node of this.below(id)) {
      this.drawing.setShown([...partsOf(node), ...shadows(node.id)], false);
    }
    this.drawing.setShown(shadows(id), true);
    this.drawing.showFolded(id, true);
  }

  expander(id: number): void {
    for (const node of this.below(id)) this.drawing.setShown(partsOf(node), true);
    this.drawing.setShown(shadows(id), false);
    this.drawing.showFolded(id, false);
  }

  /** Nodes that the user has collapsed stay so when one above them opens. */
  preserveCollapsed(id: number): void {
    this.collapseAgain(this.below(id));
  }

  /** Gives the boxes of a new drawing their own colours, and collapses what was collapsed. */
  reStoreSettings(): void {
    const { model } = this.nodes;
    for (const { id, backgroundColor } of model) {
      const box = this.drawing.part(id);
      if (box && backgroundColor) box.style.backgroundColor = backgroundColor;
    }
    this.collapseAgain(model);
  }

  /** Collapses a node or opens it, and keeps that for the next drawing. */
  toggle(id: number): void {
    const isFolded = this.nodes.find(id)?.collapseFlag === 1;
    this.nodes.storeSetting(id, 'collapseFlag', isFolded ? 0 : 1);
    if (!isFolded) {
      this.collapser(id);
      return;
    }
    this.expander(id);
    this.preserveCollapsed(id);
  }

  /** Opens all that hides a node. */
  reveal({ pid }: OrgNode): void {
    const parent = this.nodes.find(pid);
    if (!parent) return;
    this.reveal(parent);
    if (parent.collapseFlag) this.toggle(parent.id);
  }

  /** Takes each node before those below it. One inside another has no mark of its own. */
  private collapseAgain(nodes: OrgNode[]): void {
    const hidden = new Set<number>();
    for (const { id, collapseFlag } of nodes) {
      if (!collapseFlag) continue;
      this.collapser(id);
      if (hidden.has(id)) this.drawing.setShown(shadows(id), false);
      for (const node of this.below(id)) hidden.add(node.id);
    }
  }

  private below(id: number): OrgNode[] {
    const ids = new Set(this.nodes.getChildIds(id).slice(1));
    return this.nodes.model.filter((node) => ids.has(node.id));
  }
}
