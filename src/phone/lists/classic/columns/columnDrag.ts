import type { DragIndexes } from '#kit/document/gestures/dragLists';
import { $ } from '#kit/document/jquery';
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

/** Few lists have movable columns, so the code for dragging is loaded only for those. */
export async function letColumnsMove(list: HTMLElement, onMoved: () => void): Promise<void> {
  const [head] = $(list).find('[data-item-id="gridColumnHeader"]');
  if (!head?.querySelector('[data-attr="listColumnsDrag"][data-colorder="true"]')) return;
  const { dragLists } = await import('#kit/document/gestures/dragLists');
  if (!head.isConnected) return;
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
