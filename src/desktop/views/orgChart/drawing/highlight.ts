import { isArray } from '#core/values/kinds';
import { type OrgNode, valueIn } from '../nodes/orgNode';
import type { OrgNodes } from '../nodes/orgNodes';
import type { ChartElements } from './chartElements';
import type { Folding } from './folding';

/** What is no regular expression is searched as it stands. */
function matcherOf(text: string): (value: string) => boolean {
  try {
    const pattern = new RegExp(text);
    return (value) => pattern.test(value);
  } catch {
    return (value) => value.includes(text);
  }
}

/**
 * Returns the nodes with a match, column by column. One that matches in two columns comes twice. A view without
 * columns to search in may give none.
 */
export function findMatches(
  nodes: OrgNode[],
  columns: string[] | undefined,
  text: string,
): OrgNode[] {
  if (!isArray(columns)) return [];
  const isMatch = matcherOf(text);
  return columns.flatMap((column) => nodes.filter(({ node }) => isMatch(valueIn(node, column))));
}

/** Marks what a search has found, and goes from one match to the next. */
export class Highlight {
  private matches: number[] = [];
  private focused?: number;

  constructor(
    private readonly nodes: OrgNodes,
    private readonly drawing: ChartElements,
    private readonly folding: Folding,
  ) {}

  /** Searches these columns, and returns how many matches there are. */
  setHighlightedNode(columns: string[] | undefined, text: string): number {
    this.clearHighlightedNide();
    this.matches = findMatches(this.nodes.model, columns, text).map(({ id }) => id);
    for (const id of this.matches) this.mark(id, 'orgnodehighted');
    const [first] = this.matches;
    if (first !== undefined) this.foucusNode(first);
    return this.matches.length;
  }

  clearHighlightedNide(): void {
    for (const id of this.matches) this.mark(id);
    this.matches = [];
    this.focused = undefined;
  }

  /** Goes on to the next match or back to the one before, round and round. Returns its position. */
  setFocusOnNode(position: number, isNext: boolean): number {
    const { length } = this.matches;
    if (length === 0) return 0;
    const next = (position + (isNext ? 1 : length - 1)) % length;
    this.foucusNode(this.matches[next] as number);
    return next;
  }

  /** Brings a match into sight. */
  private foucusNode(id: number): void {
    const node = this.nodes.find(id);
    if (!node) return;
    this.folding.reveal(node);
    this.drawing.scrollTo(node);
    if (this.focused !== undefined) this.mark(this.focused, 'orgnodehighted');
    this.mark(id, 'focusednode');
    this.focused = id;
  }

  private mark(id: number, className = ''): void {
    const box = this.drawing.part(id);
    if (box) box.className = `node ${className}`.trim();
  }
}
