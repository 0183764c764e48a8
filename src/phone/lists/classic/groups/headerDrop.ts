import { takeStep } from '#core/leaving/leaving';
import { $ } from '#kit/document/jquery';
import '../../shared/headerDrag';
import type { ListGroup } from './listGroup';

/**
 * When the user drops the header of a column on the bar above the table, the list is grouped by
 * that column.
 */
export function letHeadersGroup(list: ListGroup): void {
  const container = $(list.parentCont);
  const heads = container.find('[data-groupdrag="listGroupDrag"][data-groupable="true"]');
  if (heads.length === 0) return;
  heads.varnelDragDrop({
    droppableElement: container.find('.group-column-container'),
    onDrop: (dropped: JQuery) => {
      const columnId = dropped.attr('data-lbl') ?? '';
      if (columnId !== 'CONTEXT') takeStep(() => list.groupBy(columnId), list.parentCont, true);
      // The list has been drawn again, and already shows the column in the bar.
      return false;
    },
  });
}
