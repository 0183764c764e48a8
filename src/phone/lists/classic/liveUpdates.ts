import { VWEC } from '../../../core/registries/widgetEvents';
import type { RecordChange } from '../../../core/store/recordChanges';
import type { StoreRecord } from '../../../core/store/storeRecord';
import { isFunction } from '../../../core/values/tests';
import { $ } from '../../../kit/document/jquery';
import type { ListView } from './listView';

/** Belongs to whoever changes the records of the list. */
export interface UpdateOptions {
  operation?: string;
  callbackObject?: { SUCCESS?: (told: object) => void };
  /** The row that was drawn anew last. */
  trNode?: HTMLElement | null;
}

/** Shows the changed values in place. */
function showValues(view: ListView, record: StoreRecord, options?: UpdateOptions): void {
  const { renderer } = view;
  const nodes = renderer.dataCellNodes[String(renderer.uniqueKeyOf(record))] ?? {};
  for (const column of renderer.headerArray) {
    const node = nodes[column.COL_ID];
    if (!node || !Object.hasOwn(record, column.COL_ID)) continue;
    renderer.utility.updateCellValue(node, column, record[column.COL_ID], record);
    if (options) options.trNode = node.closest('tr');
  }
}

function addRow({ renderer }: ListView, { newRecord, oldRecord }: RecordChange): void {
  renderer.addRow(newRecord);
  renderer.renderColumnTemplates([newRecord], [oldRecord]);
  renderer.collectDataCellNodes([newRecord]);
}

function removeRow({ renderer }: ListView, { oldRecord }: RecordChange): void {
  $(renderer.rowOf(oldRecord) ?? []).remove();
  delete renderer.dataCellNodes[String(renderer.uniqueKeyOf(oldRecord))];
}

type Show = (view: ListView, change: RecordChange, options?: UpdateOptions) => void;

const operations: Record<RecordChange['operation'], Show> = {
  UPDATE: (view, { updatedRecord = {} }, options) => showValues(view, updatedRecord, options),
  ADD: addRow,
  REPLACE: addRow,
  DELETE: removeRow,
};

/** Redraws only what has changed in the records. */
export function showChanges(view: ListView, changes: RecordChange[], options?: UpdateOptions) {
  const { renderer, viewConf } = view;
  if (options?.operation === 'REPLACE') {
    $(renderer.listBodyCont).empty();
    renderer.dataCellNodes = Object.create(null);
  }
  for (const change of changes) {
    operations[change.operation](view, change, options);
    viewConf.raiseEvent(VWEC.CELL_DATA_CHANGE, change, options);
  }
  const { SUCCESS } = options?.callbackObject ?? {};
  const successMsg = 'Records updated/deleted successfully';
  if (isFunction(SUCCESS)) SUCCESS.call(view, { records: changes, options, successMsg });
}
