import { VWEC } from '../../../core/registries/widgetEvents';
import { $ } from '../../../kit/document/jquery';
import type { RowCopy } from '../../../kit/lists/selection';
import { systemPreferences } from '../../../metadata/preferences/preferences';
import type { KeyNavigator } from '../shared/keyNavigator';
import type { ListRenderer } from './listRenderer';

const pageEntry = '.vq-pagination-element.active';

const indexOf = (row?: HTMLElement): string | undefined => row?.dataset.gridRowindex;

/** Goes over to the neighbouring page, as a tap on its number would. */
function turnPage(list: ListRenderer, isDown: boolean): void {
  const entry = $(list.parentCont).find(pageEntry);
  const neighbour = isDown ? entry.next() : entry.prev();
  if (!neighbour.hasClass('disabled')) neighbour.find('a')[0]?.click();
}

/** Lets the arrow keys move through the rows. */
export function enableKeyNavigation(list: ListRenderer): void {
  const { ptScope: view, eventHandler, listBodyCont, viewMD } = list;
  const isPaged = view.store?.params.clientPagination === true;
  if (!systemPreferences.isKeyNavEnabled() || view.store?.params.disableKeyNavigation) return;
  const rows = $(listBodyCont).find<HTMLElement>('> tr');
  const isSingle = viewMD.FLD_SELECTION_TYPE === 'ROW_SINGLE';
  const selectOnly = (row: HTMLElement, record: RowCopy) => {
    if (!isSingle) return;
    eventHandler.markOnly(row);
    view.selectedData = record;
  };

  const [first] = rows;
  const firstRecord = eventHandler.getRow(indexOf(first) ?? '');
  if (first && firstRecord) {
    first.classList.add('vq-row-active');
    selectOnly(first, firstRecord);
    view.viewConf.raiseEvent(VWEC.ROW_CLICK, firstRecord.rowIndex, firstRecord);
  }

  rows.keynavigator(
    {
      activeClass: 'vq-row-active',
      parentFocusOn: 'mouseover',
      onAfterActive: (_: unknown, { currentElement, type }: KeyNavigator) => {
        const edge = isPaged ? (type === 'up' ? rows.last()[0] : first) : undefined;
        const row = indexOf(currentElement) === undefined ? edge : currentElement;
        const record = eventHandler.getRow(indexOf(row) ?? '');
        if (!row || !record) return;
        view.viewConf.raiseEvent(VWEC.ROW_KEY_UP, { rowData: record });
        selectOnly(row, record);
      },
      onMoveEmptyCell: ({ type }: KeyNavigator) => {
        if (isPaged) turnPage(list, type === 'down');
      },
      onSpaceAction: (row: HTMLElement) => {
        if (viewMD.FLD_SELECTION_TYPE === 'ROW_MULTIPLE') eventHandler.tickRow(row);
      },
    },
    list,
  );
}
