import { VWEC } from '#core/registries/widgetEvents';
import type { Fields } from '#core/store/storeRecord';
import { $ } from '#kit/document/jquery';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import type { SelectionType } from '#workspace/widgets/viewRecords';
import './keyNavigator';
import type { KeyNavigator } from './keyNavigator';
import { type RowTaps, rowsOf } from './rowTaps';
import { isTicked } from './tickedRows';

export interface NavigatedList {
  /** The rows are the children of this element. */
  body: HTMLElement;
  taps: RowTaps;
  viewConf: WidgetApp;
  /** The fields of the list's request. With one of them, business code can disable the keys. */
  params?: Fields;
  selectionType: SelectionType;
  /** Returns whether the rows of all pages are selected. Without it, only those on the screen count. */
  isAllSelected?(): boolean;
  /** Runs when a key leads beyond the first or the last row. */
  onEnd?(direction: KeyNavigator['type']): void;
  /** Runs when the keys can be used. */
  onReady?(navigator: KeyNavigator): void;
}

/** Lets the arrow keys move through the rows, of which the first one is active at once. */
export function bindArrowKeys(list: NavigatedList): void {
  const { body, taps, viewConf, selectionType, isAllSelected, onEnd, onReady } = list;
  const selectOnly = (row: HTMLElement) => {
    if (selectionType === 'ROW_SINGLE') taps.selectOnly(row);
  };

  const rows = $(body).children(rowsOf) as JQuery;
  // The tags of the filters may stand before all rows, and then none is active.
  const first = rows.filter(':first-child')[0];
  const tap = first && taps.tapOn(first);
  const { keynavigator: navigator } = rows.keynavigator({
    activeClass: 'vq-row-active',
    keepsClass: (row) => selectionType === 'ROW_MULTIPLE' && isTicked(row),
    parentFocusOn: 'mouseover',
    activateOn: 'click',
    onAfterActive: (_, { currentElement: row }: KeyNavigator) => {
      const rowData = row && taps.tapOn(row)?.record;
      if (!rowData) return;
      viewConf.raiseEvent(VWEC.ROW_KEY_UP, { rowData });
      selectOnly(row);
    },
    onMoveEmptyCell: ({ type }) => onEnd?.(type),
    onSpaceAction: (row) => {
      if (selectionType !== 'ROW_MULTIPLE') return;
      taps.tickRow(row);
      if (isAllSelected) taps.tickAllRowsBox(isAllSelected());
      // The row stays the active one for the arrow keys, even if it is no longer selected.
      row.classList.add('vq-row-active');
    },
  });
  if (tap) {
    navigator.setActive(first);
    selectOnly(first);
    viewConf.raiseEvent(VWEC.ROW_CLICK, tap.rowIndex, tap.record);
  }
  onReady?.(navigator);
}
