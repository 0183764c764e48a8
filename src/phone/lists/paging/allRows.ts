/*
 * Connects two controls in the header of a list with its rows: the check box that selects all
 * rows, and a field that sets its value in the selected rows. Both change the marks of the rows on
 * the screen as well as the data in `listData`, and then let the header box follow the marks.
 */
import { $ } from '#kit/document/jquery';
import type { RowCopy } from '#kit/lists/selection';
import { askUser } from '../shared/askUser';
import { allRowsBox, rowsOf } from '../shared/rowTaps';
import type { ListRenderDataReady } from './renderState';

function selectAll({ listview, listData, renderer }: ListRenderDataReady, isSelected: boolean) {
  const { handlerRegistryObj } = renderer;
  for (const row of $(listview.elem).find(rowsOf)) handlerRegistryObj.markRow(row, isSelected);
  handlerRegistryObj.markAllRowsBox();
  // The selection gets copies, each with its `REC_CURR` as `rowIndex`. `setColumn` later finds the
  // record of a row by that number.
  const rows = listData.records.map((record) => ({ ...record, rowIndex: record.REC_CURR }));
  listData.updateSelectedData(isSelected ? (rows as RowCopy[]) : [], isSelected, true);
}

/**
 * The check box in the header selects only the rows on the screen. If there are more records, the
 * user is told.
 */
function toggleAllRows(state: ListRenderDataReady, box: HTMLInputElement): void {
  const list = $(state.listview.elem);
  if (!box.checked) {
    selectAll(state, false);
    return;
  }
  const isGrouped = state.viewType === 'ADVGROUP';
  if (isGrouped && list.find('.group_collapsed').length > 0) {
    // The browser has already ticked the box when `change` fires. Nothing is selected yet, so the
    // tick is taken back.
    box.checked = false;
    askUser({ message: 'YET_TO_LOAD_MSG', title: 'LBL_MESSAGE' });
  } else if (!isGrouped && list.find('[data-item-id="load-more"]:not(.hidden)').length > 0) {
    box.checked = false;
    askUser({
      message: 'LOAD_RECORDS',
      title: 'LBL_CONFIRMATION',
      // Agreeing selects just the rows loaded so far. Declining also clears rows that were
      // selected one by one before.
      onOk: () => selectAll(state, true),
      onCancel: () => selectAll(state, false),
    });
  } else selectAll(state, true);
}

/** Some columns have a field in their header that sets the same field in all selected rows. */
function setColumn(state: ListRenderDataReady, field: HTMLSelectElement): void {
  const { listData, listview, renderer } = state;
  const selection = listData.selectedData;
  const records = (Array.isArray(selection) ? selection : [selection]) as RowCopy[];
  if (records.length === 0) field.value = '';
  for (const row of $(listview.elem).find<HTMLElement>(rowsOf)) {
    // `dataset` holds strings, so the index is compared as text.
    const record = records.find(({ rowIndex }) => String(rowIndex) === row.dataset.rowindex);
    const own = row.querySelector<HTMLSelectElement>('select[data-item-id="combolist"]');
    if (record && own) {
      const columnId = own.closest<HTMLElement>('td')?.dataset.itemId ?? '';
      own.value = field.value.trim();
      // Reads the value back from the row's own field: if that has no such option, the field is
      // empty and so is the record.
      record[columnId] = own.value;
      const isChanged = listData.updateModifiedData(record, columnId);
      row.classList.toggle('list-row-updated', isChanged);
    }
    // Takes the mark off every row, including those the field did not change.
    renderer.handlerRegistryObj.markRow(row, false);
  }
  renderer.handlerRegistryObj.markAllRowsBox();
}

export function bindAllRows(state: ListRenderDataReady): void {
  // Rows contain fields with the same `combolist` id. The header part of the selector keeps their
  // changes out of `setColumn`.
  const headerField = '[data-item-id="vq_header_comp"] select[data-item-id="combolist"]';
  state.listview.listen('change', allRowsBox, (event) => toggleAllRows(state, event.currentTarget));
  state.listview.listen('change', headerField, (event) => setColumn(state, event.currentTarget));
}
