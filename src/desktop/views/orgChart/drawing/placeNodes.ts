import type { OrgNode } from '../nodes/orgNode';
import type { OrgNodes } from '../nodes/orgNodes';
import type { ChartSettings } from './chartSettings';

/** Writes where each box stands. A node stands centred over those below it, and structures side by side. */
export function placeNodes(nodes: OrgNodes, settings: ChartSettings): void {
  const { nodeWidth, nodeHeight, nodeLeftMargin, nodeRightMargin, interNode } = settings;
  const children = nodes.childrenById();
  const step = nodeLeftMargin + nodeWidth + nodeRightMargin + interNode;
  let next = settings.chartLeftMargin + nodeLeftMargin;

  function place(node: OrgNode): void {
    const below = children.get(node.id) ?? [];
    for (const child of below) place(child);
    const [first, last] = [below[0], below.at(-1)];
    node.y = settings.chartTopMargin + node.level * (nodeHeight + settings.interLevel);
    if (first && last) node.x = (first.x + last.x) / 2;
    else {
      node.x = next;
      next += step;
    }
  }

  for (const root of children.get(0) ?? []) {
    place(root);
    next += settings.interChart - interNode;
  }
}

/** A box counts its place from the side where reading starts. */
export interface Place {
  start: number;
  top: number;
  width: number;
  height: number;
}

/** Returns where two empty elements stand that keep a margin behind the last boxes while scrolling. */
export function marginPlaces({ model }: OrgNodes, settings: ChartSettings) {
  const { nodeWidth, nodeHeight, nodeLeftMargin, nodeRightMargin } = settings;
  const furthest = model.reduce((most, { x }) => Math.max(most, x), 0);
  const lowest = model.reduce((most, { y }) => Math.max(most, y), 0);
  const start = furthest + nodeWidth + nodeLeftMargin + nodeRightMargin;
  return {
    bottomMargin: {
      start: 1,
      top: lowest + nodeHeight,
      width: 10,
      height: settings.chartTopMargin,
    },
    rightMargin: { start, top: 1, width: settings.chartLeftMargin, height: 10 },
  };
}
