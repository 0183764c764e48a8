import { $ } from '#kit/document/jquery';
import { askUser } from '../shared/askUser';
import { allRowsBox, bindRowTaps } from '../shared/rowTaps';
import type { ListRenderer } from './listRenderer';

type SelectableList = Pick<
  ListRenderer,
  'ptScope' | 'parentCont' | 'eventHandler' | 'viewType' | 'pages'
>;

function refuse(box: HTMLInputElement, message: string, title: string): void {
  box.checked = false;
  askUser({ message, title, isPlain: true });
}

/** Only rows on the screen can be selected, so this requires all records to be there. */
function toggleAllRows(list: SelectableList, box: HTMLInputElement): void {
  const { eventHandler, viewType, pages, parentCont } = list;
  if (!box.checked) eventHandler.selectAll(false);
  else if (viewType === 'CLASSIC_GRID' && pages > 1) {
    refuse(box, 'NOT_LOADED_MSG', 'LBL_CONFIRMATION');
  } else if ($(parentCont).find('[data-group="parent"] .group-collapsed').length > 0) {
    refuse(box, 'YET_TO_LOAD_MSG', 'LBL_MESSAGE');
  } else eventHandler.selectAll(true);
}

export function bindRowSelection(list: SelectableList): void {
  bindRowTaps(list.ptScope, list.eventHandler);
  list.ptScope.listen('change', allRowsBox, (event) => toggleAllRows(list, event.currentTarget));
}
