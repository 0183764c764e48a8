import { isSecondTap } from '#core/events/secondTap';
import { childrenOf } from '../views/hierarchy';
import '../responsive/tips';
import type { ChartNode } from '../views/orgChartNodes';
import type { ChartDirection } from '../views/orgChartSettings';
import { type Subtree, setOpen, toggleOpen } from './subtree';
import './orgChart.css';

interface ChartOptions {
  /** Beside the chart's own class. */
  chartClass: string;
  direction?: ChartDirection;
  /** This many levels are open at first. By default all are. */
  depth?: number;
  /** From this level on the nodes stand below each other, which keeps the chart narrow. */
  verticalDepth?: number;
}

function create<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  className: string,
): HTMLElementTagNameMap[Tag] {
  const element = document.createElement(tag);
  element.className = className;
  return element;
}

function drawNode({ id, name, nodeContent }: ChartNode, subtree?: Subtree): HTMLElement {
  const node = create('div', 'node');
  const title = create('button', 'vq-orgchart__name vq_group_click');
  title.type = 'button';
  title.setAttribute('menu-id', id);
  title.textContent = name;
  const content = create('div', 'vq-orgchart__content');
  content.innerHTML = nodeContent;
  node.append(title, content);
  if (subtree) {
    const toggle = create('button', 'vq-orgchart__toggle');
    toggle.type = 'button';
    toggle.setAttribute('aria-label', name);
    toggle.addEventListener('click', (event) => {
      if (!isSecondTap(event) && !toggle.closest('.noncollapsable')) toggleOpen(subtree);
    });
    node.append(toggle);
  }
  return node;
}

function drawSubtree(node: ChartNode, level: number, options: ChartOptions): Subtree {
  const { depth = Number.POSITIVE_INFINITY, verticalDepth = Number.POSITIVE_INFINITY } = options;
  const children = childrenOf(node);
  const subtree = document.createElement('table');
  subtree.role = 'presentation';
  const top = subtree.insertRow().insertCell();
  top.append(drawNode(node, children.length > 0 ? subtree : undefined));
  if (children.length === 0) return subtree;
  top.colSpan = 2 * children.length;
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
  setOpen(subtree, level < depth);
  return subtree;
}

/** Draws a hierarchy whose nodes open and close. The caller handles taps on names. */
export function drawOrgChart(root: ChartNode, options: ChartOptions): HTMLElement {
  const chart = create('div', `vq-orgchart ${options.direction ?? ''}`);
  chart.classList.add(options.chartClass);
  chart.append(drawSubtree(root, 1, options));
  return chart;
}
