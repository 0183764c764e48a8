import { $ } from '#kit/document/jquery';

/** Few lists have movable columns, so the code for dragging is loaded only for those. */
export async function letColumnsMove(list: HTMLElement, onMoved: () => void): Promise<void> {
  const [head] = $(list).find('[data-item-id="gridColumnHeader"]');
  if (!head?.querySelector('[data-attr="listColumnsDrag"][data-colorder="true"]')) return;
  const { moveColumns } = await import('./moveColumns');
  if (head.isConnected) moveColumns(head, onMoved);
}
