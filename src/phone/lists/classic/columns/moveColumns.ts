import { type DragIndexes, dragLists } from '#kit/document/gestures/dragLists';
import { rowsOf } from '../../shared/rowTaps';

/** Moves the values of a column after its header. */
function moveCells(table: Element, { oldIndex = -1, newIndex = -1 }: DragIndexes): void {
  if (oldIndex === newIndex) return;
  for (const { children } of table.querySelectorAll(`tbody > ${rowsOf}`)) {
    const cell = children[oldIndex];
    const neighbour = children[newIndex];
    if (!cell) continue;
    if (!neighbour) cell.parentElement?.append(cell);
    else if (oldIndex < newIndex) neighbour.after(cell);
    else neighbour.before(cell);
  }
}

/** Lets the user drag the columns of a table by their headers. */
export function moveColumns(head: HTMLElement, onMoved: () => void): void {
  dragLists([head], {
    group: 'theader',
    items: '.dynamic',
    fixed: '.static',
    animation: 1000,
    scrollSpeed: 5,
    onEnd: (_, _isMoved, move) => {
      const table = head.closest('table');
      if (table) moveCells(table, move);
      onMoved();
    },
  });
}
