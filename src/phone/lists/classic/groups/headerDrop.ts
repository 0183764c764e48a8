import { $ } from '#kit/document/jquery';
import '../../shared/headerDrag';
import type { ListGroup } from './listGroup';

/** The head of a column that is dropped on the bar above the table groups by that column. */
export function letHeadersGroup(list: ListGroup): void {
  const place = $(list.parentCont);
  const heads = place.find('[data-groupdrag="listGroupDrag"][data-groupable="true"]');
  if (heads.length === 0) return;
  heads.varnelDragDrop({
    droppableElement: place.find('.group-column-container'),
    onDrop: (dropped: JQuery) => {
      const columnId = dropped.attr('data-lbl') ?? '';
      if (columnId !== 'CONTEXT') list.groupBy(columnId);
      // The list has been drawn anew, with the column's tag.
      return false;
    },
  });
}
