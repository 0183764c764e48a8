import { VWEC } from '#core/registries/widgetEvents';
import type { RecordChange } from '#core/store/recordChanges';
import { isFunction } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import type { ListView } from './listView';

/** Belongs to whoever changes the records of the list. */
export interface UpdateOptions {
  operation?: string;
  callbackObject?: { SUCCESS?: (told: object) => void };
  /** The row that was drawn anew last. */
  trNode?: HTMLElement;
}

/** Shows the changed values in place. */
function showValues({ renderer }: ListView, change: RecordChange, options?: UpdateOptions): void {
  const { newRecord, oldRecord, updatedRecord = {} } = change;
  const { headerArray, utility } = renderer;
  const changed = headerArray.filter(({ COL_ID }) => Object.hasOwn(updatedRecord, COL_ID));
  for (const column of changed) {
    if (column.TEMPLATE_CONFIG) continue;
    for (const cell of renderer.getCellElement(column.COL_ID, newRecord.REC_CURR ?? '')) {
      utility.updateCellValue(cell, column, newRecord[column.COL_ID], newRecord);
    }
  }
  renderer.renderColumnTemplates([newRecord], [oldRecord]);
  if (options) options.trNode = renderer.rowOf(newRecord.REC_CURR);
}

type Show = (view: ListView, change: RecordChange, options?: UpdateOptions) => unknown;

const operations: Record<RecordChange['operation'], Show> = {
  UPDATE: showValues,
  ADD: ({ renderer }, { newRecord }) => renderer.addRow(newRecord),
  REPLACE: ({ renderer }, { newRecord }) => renderer.addRow(newRecord),
  DELETE: ({ renderer }, { oldRecord }) => $(renderer.rowOf(oldRecord.REC_CURR) ?? []).remove(),
};

/** Redraws only what has changed in the records. */
export function showChanges(view: ListView, changes: RecordChange[], options?: UpdateOptions) {
  const { renderer, viewConf } = view;
  // A list that is to be empty comes without changes.
  const wanted = changes[0]?.operation ?? options?.operation?.trim().toUpperCase();
  if (wanted === 'REPLACE') {
    $(renderer.listBodyCont).empty();
    renderer.templateClass.dropAwaitedRows();
  }
  for (const change of changes) {
    operations[change.operation](view, change, options);
    viewConf.raiseEvent(VWEC.CELL_DATA_CHANGE, change, options);
  }
  // Rows that are added may still wait for their template.
  const isShorter = wanted === 'DELETE' || (wanted === 'REPLACE' && changes.length === 0);
  if (isShorter) renderer.tellIfEmpty();
  const { SUCCESS } = options?.callbackObject ?? {};
  const successMsg = 'Records updated/deleted successfully';
  if (isFunction(SUCCESS)) SUCCESS.call(view, { records: changes, options, successMsg });
}
