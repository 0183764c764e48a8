import { replaceRows } from '#kit/leaving/replaceRows';
import { sortClass } from '#kit/lists/sorting';
import type { ListRenderDataReady } from './renderState';

/** Each icon reverses the order that it has set last. */
export function bindSorting({ listview, utility }: ListRenderDataReady): void {
  listview.listen('click', '[data-action="column-sorter"]', (event) => {
    event.preventDefault();
    const { dataset, classList }: HTMLElement = event.currentTarget;
    const isTurning = dataset.direction
      ? dataset.direction === 'ASC'
      : classList.contains(sortClass('ASC'));
    const direction = isTurning ? 'DESC' : 'ASC';
    replaceRows(event.originalEvent, listview.elem, () => {
      utility.updatePosition();
      listview.params.sortBy(dataset.columnLinked ?? '', direction);
      listview.load(() => {
        dataset.direction = direction;
      });
    });
  });
}
