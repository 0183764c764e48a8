import { stringnumber } from '#core/numbers/stringNumber';
import { htmlDecode, htmlEncode } from '#core/values/texts';
import type { OrgNode } from './nodes/orgNode';

/** A shortened text gives up this many of its last characters, which leaves room around it. */
const spared = { node: 9, header: 6 };

/** Some servers write a missing value so. */
const blanks = ['', 'null', 'NULL'];

/**
 * Returns the markup of a value, which is cut where it is too wide. The browser's own tip then shows all of it,
 * since the markup of a node can't have one of ours.
 */
function shortened(value: unknown, width: number, endLength: number, className: string): string {
  const text = htmlDecode(value);
  if (blanks.includes(text)) return '';
  const { getNeededWidthNoEl, getStringForWidth } = stringnumber.getInstance();
  if (getNeededWidthNoEl(text) <= width) return htmlEncode(text);
  const start = getStringForWidth(text, width).slice(0, -endLength);
  return `<span class="${className}" title="${htmlEncode(text)}">${htmlEncode(start)}..</span>`;
}

export const getText = (value: unknown, width: number): string =>
  shortened(value, width, spared.node, 'vq-org-cut');

export const getTextForNodeHeader = (value: unknown, width: number): string =>
  shortened(value, width, spared.header, '');

/** The entries of a legend in their order: colours, and the marks of nodes that stand twice or are suspended. */
const legend = ['ORANGE', 'GREEN', 'BLACK', 'BLUE', 'LEG_REPEATED', 'LEG_SUSPEND'];

/** Returns the entries of a legend in their order. A text may name them anywhere. */
export const sortLegend = (entries: string[] | string): string[] =>
  legend.filter((entry) => entries.includes(entry));

/** Returns the entries for the colours that the data of these nodes name, and for the marks that they have. */
export const legendOf = (nodes: OrgNode[]): string[] =>
  sortLegend(
    nodes.flatMap(({ node, uniqueness, suspended }) => [
      ...Object.values(node).map(String),
      ...(uniqueness === 'true' ? [] : ['LEG_REPEATED']),
      ...(suspended === 'true' ? ['LEG_SUSPEND'] : []),
    ]),
  );
