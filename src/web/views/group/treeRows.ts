import type { DrawnGroup } from '#kit/lists/keepGroups';

// The rows of a tree have their own id and that of their parent as attributes, by which server scripts find them too.

type Body = HTMLTableSectionElement;
type Row = HTMLTableRowElement;

const rowsWith = (body: Body, test: string): Row[] => [
  ...body.querySelectorAll<Row>(`:scope > tr${test}`),
];

const named = (name: string, id = ''): string => `[${name}="${CSS.escape(id)}"]`;

export const rowOf = (body: Body, id?: string): Row | undefined =>
  rowsWith(body, named('data-tt-id', id))[0];

export const rowsBelow = (body: Body, id?: string): Row[] =>
  rowsWith(body, named('data-tt-parent-id', id));

export const topRows = (body: Body): Row[] => rowsWith(body, ':not([data-tt-parent-id])');

export const rowAbove = (body: Body, { dataset }: Row): Row | undefined =>
  dataset.ttParentId === undefined ? undefined : rowOf(body, dataset.ttParentId);

const isOpen = (row: Row): boolean => row.querySelector('[aria-expanded="true"]') !== null;

/** A row that was open inside a closed one is still open when it shows again. */
function showBelow(body: Body, row: Row, isShown: boolean): void {
  for (const below of rowsBelow(body, row.dataset.ttId)) {
    below.hidden = !isShown;
    showBelow(body, below, isShown && isOpen(below));
  }
}

/** Opens or closes the row that the button stands in. */
export function toggleRow(body: Body, button: Element): void {
  const row = button.closest('tr');
  if (!row) return;
  button.ariaExpanded = String(!isOpen(row));
  showBelow(body, row, !row.hidden && isOpen(row));
}

/** The titles of a group and of those around it name the group, whatever records come next. */
function pathOf(body: Body, row: Row): string {
  const above = rowAbove(body, row);
  const title = row.querySelector('.web-tree__toggle')?.firstChild?.textContent;
  return `${above ? pathOf(body, above) : ''}/${title}`;
}

export const drawnGroups = (body: Body): DrawnGroup[] =>
  rowsWith(body, '.branch').map((row) => {
    const button = row.querySelector('.web-tree__toggle');
    const toggle = () => button && toggleRow(body, button);
    return { path: pathOf(body, row), isOpen: () => isOpen(row), toggle };
  });
