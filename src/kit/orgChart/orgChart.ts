/*
 * Turns a tree of nodes into nested tables, one for each node, and wraps them in the chart's
 * element. drawSubtree calls itself for the children and passes the level down, counted from 1 at
 * the root. The level decides which subtrees start open and which get the class for a vertical
 * layout.
 */
import { element } from '../document/element';
import { onFirstTap } from '../document/gestures/repeatedTap';
import { childrenOf } from '../views/hierarchy';
import '../responsive/tips';
import type { ChartNode } from '../views/orgChartNodes';
import type { ChartDirection } from '../views/orgChartSettings';
import { type Subtree, setOpen, toggleOpen } from './subtree';
import './orgChart.css';

export interface ChartArrangement {
  direction?: ChartDirection;
  /** The number of levels that are open at first. By default all are. */
  depth?: number;
  /** From this level on, the nodes stand one below the other, which keeps the chart narrow. */
  verticalDepth?: number;
}

interface ChartOptions extends ChartArrangement {
  /** A style class besides the chart's own. */
  chartClass: string;
}

function drawNode({ id, name, nodeContent }: ChartNode, subtree?: Subtree): HTMLElement {
  const titleClass = 'vq-orgchart__name vq_group_click';
  const title = element('button', { type: 'button', class: titleClass, 'menu-id': id }, name);
  const content = element('div', { class: 'vq-orgchart__content' });
  content.innerHTML = nodeContent;
  const node = element('div', { class: 'node' }, title, content);
  if (subtree) {
    const toggle = element('button', {
      type: 'button',
      class: 'vq-orgchart__toggle',
      'aria-label': name,
    });
    toggle.addEventListener(
      'click',
      onFirstTap(() => {
        // Checked at each tap, since a filter can add this class to the chart after it is drawn.
        if (!toggle.closest('.noncollapsable')) toggleOpen(subtree);
      }),
    );
    node.append(toggle);
  }
  return node;
}

function drawSubtree(node: ChartNode, level: number, options: ChartOptions): Subtree {
  const { depth = Number.POSITIVE_INFINITY, verticalDepth = Number.POSITIVE_INFINITY } = options;
  const children = childrenOf(node);
  const subtree = element('table', { role: 'presentation' });
  const top = subtree.insertRow().insertCell();
  top.append(drawNode(node, children.length > 0 ? subtree : undefined));
  if (children.length === 0) return subtree;
  // Each child takes two columns, so that two line cells meet above its middle. With three
  // children, the node spans six columns, over six line cells and three node cells of two columns
  // each.
  top.colSpan = 2 * children.length;
  // The class goes on the parent of the vertical nodes: with a verticalDepth of 3, subtrees at
  // level 2 get it.
  subtree.classList.toggle('vertical', level + 1 >= verticalDepth);
  const lines = subtree.insertRow();
  lines.className = 'lines';
  const nodes = subtree.insertRow();
  nodes.className = 'nodes';
  for (const child of children) {
    lines.insertCell();
    lines.insertCell();
    const cell = nodes.insertCell();
    cell.colSpan = 2;
    cell.append(drawSubtree(child, level + 1, options));
  }
  // With a depth of 2, the root starts open and subtrees at level 2 start closed. Leaves have
  // returned before this.
  setOpen(subtree, level < depth);
  return subtree;
}

/** Draws a hierarchy whose nodes open and close. The caller handles taps on names. */
export function drawOrgChart(root: ChartNode, options: ChartOptions): HTMLElement {
  const { chartClass, direction = '' } = options;
  const className = `vq-orgchart ${direction} ${chartClass}`;
  return element('div', { class: className }, drawSubtree(root, 1, options));
}
