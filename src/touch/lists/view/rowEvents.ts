import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { StoreRecord } from '#core/store/storeRecord';
import { ownGlobal } from '#core/values/ownGlobal';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import { uppermostPopup } from '../../page/popup/popup';
import { listenToMarks } from '../../views/markedElements';
import type { ListTable } from './listTable';

declare global {
  /** The gesture that opens the menu of a record. Scripts may set it. */
  var appsLoadVia: string;
}

globalThis.appsLoadVia = ownGlobal('appsLoadVia') ?? 'press';

/** Raises the events for fields that the user changes and taps inside the rows. */
export function listenToFields(list: ListTable, rows: Element): void {
  listenToMarks(list, rows, {
    changed({ rowIndex, columnId, value }, previous) {
      const record = list.store?.getAt(rowIndex);
      list.raise(VWEC.CELL_DATA_CHANGE, record, columnId, value, previous);
    },
    tapped({ rowIndex, columnId, value }) {
      const { formItemId, parentScope } = list;
      const record = list.store?.getAt(rowIndex);
      list.raise(VWEC.ROW_CLICK, rowIndex, record);
      parentScope?.fm?.rowClickHandler(formItemId, rowIndex, record);
      list.raise(VWEC.CELL_CLICK, columnId, value, record);
      parentScope?.fm?.cellClickHandler(formItemId, columnId, value, record);
    },
  });
}

/** Returns the record of the row around an element. */
export function recordAt({ table, store }: ListTable, element: Element): StoreRecord | undefined {
  const row = table.rowOf(element);
  return row && store?.getAt(Number(row.dataset.rowIndex));
}

/** Opens the menu of a record, unless a script has chosen another gesture for that. */
function openMenu(list: ListTable, record: StoreRecord, event: JQuery.TriggeredEvent): void {
  if (ownGlobal('appsLoadVia') !== 'press') return;
  vq.contextMenuRenderer?.getContextMenu(list.id, record, event, { widgetId: list.widgetID });
}

/** A long press on a row opens the menu of its record, and so does a tap on its details, or where no column is folded. */
export function listenToPresses(list: ListTable): void {
  listen(list, list.listTable, 'longpress', (event) => {
    const target = event.target as HTMLElement;
    const row = list.table.rowOf(target);
    const record = recordAt(list, target);
    if (!row || !record) return;
    event.preventDefault();
    list.collapseActiveRow(row);
    $(row).data('longTapRegistered', true).addClass('highlightColor');
    list.raise(VWEC.CONTEXT_CLICK, target.className, target.textContent, record, record.REC_CURR);
    openMenu(list, record, event);
  });
  list.table.onSpareTap = (row, event) => {
    const record = recordAt(list, row);
    if (record) openMenu(list, record, event);
    // The panel takes the colour away when it closes, so a row without a menu gets none.
    row.classList.toggle('highlightColor', uppermostPopup()?.id === 'context-app-panel');
  };
}
