/**
 * The table of one node. Its first row holds the node; below come a row of lines, with two cells for
 * each child, and a row with the children's own tables. Leaves have the first row alone.
 */
export type Subtree = HTMLTableElement;

const rowsBelow = ({ rows }: Subtree): HTMLTableRowElement[] => [...rows].slice(1);

const cellsOf = (subtree: Subtree): HTMLTableCellElement[] => [...(subtree.rows[2]?.cells ?? [])];

export const nodeIn = (subtree: Subtree): Element => subtree.querySelector('.node') as Element;

export const subtreesBelow = (subtree: Subtree): Subtree[] =>
  cellsOf(subtree).map((cell) => cell.firstElementChild as Subtree);

export function setOpen(subtree: Subtree, isOpen: boolean): void {
  for (const row of rowsBelow(subtree)) row.classList.toggle('hidden', !isOpen);
  const toggle = nodeIn(subtree).querySelector('.vq-orgchart__toggle');
  toggle?.setAttribute('aria-expanded', String(isOpen));
}

export function toggleOpen(subtree: Subtree): void {
  setOpen(
    subtree,
    rowsBelow(subtree).some((row) => row.matches('.hidden')),
  );
}

/** Shows only some children. The first and the last line stay, since they end the bar that joins the children. */
export function showOnly(subtree: Subtree, isShown: (child: Subtree) => boolean): void {
  const cells = cellsOf(subtree);
  let shown = 0;
  for (const cell of cells) {
    const isWanted = isShown(cell.firstElementChild as Subtree);
    cell.classList.toggle('hidden', !isWanted);
    if (isWanted) shown += 1;
  }
  const [top, lines] = subtree.rows;
  const surplus = 2 * (cells.length - shown);
  for (const [index, line] of [...(lines?.cells ?? [])].entries()) {
    line.classList.toggle('hidden', index > 0 && index <= surplus);
  }
  if (top?.cells[0]) top.cells[0].colSpan = Math.max(2 * shown, 1);
}
