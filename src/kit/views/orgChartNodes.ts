import { isEmpty } from '#core/values/kinds';
import { htmlDecode, htmlEncode, markupOf } from '#core/values/texts';
import { childrenOf, type HierarchyNode } from './hierarchy';

/** A node as an org chart draws it. */
export interface ChartNode extends HierarchyNode {
  /** The title, shortened to fit. */
  name: string;
  /** The node's content as markup. */
  nodeContent: string;
  children?: ChartNode[];
}

const longest = 18;
const mostColumns = 4;

/** Shortens a text that is longer than the limit. */
export const cut = (text: string, limit = longest, marker = '...'): string =>
  text.length > limit ? text.slice(0, limit) + marker : text;

const row = (...texts: string[]): string =>
  `<tr>${texts.map((text) => `<td>${htmlEncode(text)}</td>`).join('')}</tr>`;

/** Returns markup with the first columns in the node, and all of them in its pop-over. */
function describe({ data }: HierarchyNode, columns: string[], title: string): string {
  const textOf = (column: string) => (isEmpty(data[column]) ? '-' : htmlDecode(data[column]));
  const others = (list: string[]) => list.filter((column) => column !== title);
  const shown = others(columns.slice(0, mostColumns));
  const details = others(columns).map((column) => row(column, textOf(column)));
  const popOver = `<table class="popOverContent">${details.join('')}</table>`;
  return `<div data-toggle="popover" data-placement="bottom" data-html="true" data-original-title="${markupOf(data[title])}" data-content="${htmlEncode(popOver)}"><table class="nodeContent">${shown.map((column) => row(column) + row(cut(textOf(column)))).join('')}</table></div>`;
}

/**
 * Gives each node its title and its content, which is either its columns or the result of a
 * template.
 */
export function prepareChart(
  nodes: HierarchyNode[],
  columns: string[],
  title: string,
  draw: (node: ChartNode) => string = (node) => describe(node, columns, title),
): ChartNode[] {
  for (const node of nodes as ChartNode[]) {
    // A node that only groups others may come without values.
    node.data ??= {};
    const written = String(node.data[title] ?? '');
    const name = htmlDecode(written);
    // A template may insert the name as markup, so it gets the name still encoded, as the server
    // has sent it. A reference must not be cut in two.
    node.name = name === written ? cut(name) : htmlEncode(cut(name));
    node.nodeContent = draw(node);
    node.name = cut(name);
    prepareChart(childrenOf(node), columns, title, draw);
  }
  return nodes as ChartNode[];
}
