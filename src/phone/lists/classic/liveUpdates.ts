import { runSafely } from '#core/log/runSafely';
import { VWEC } from '#core/registries/widgetEvents';
import type { RecordChange } from '#core/store/recordChanges';
import { isFunction } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { shownRecords } from '#kit/lists/paging';
import type { ListView } from './listView';

/** Options of the code that changes the list's records. */
export interface UpdateOptions {
  operation?: string;
  callbackObject?: { SUCCESS?: (told: object) => void };
  /** The row that was drawn last. */
  trNode?: HTMLElement;
}

/** Replaces the changed values on the screen. */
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

/** Corrects the numbers below the table after a change of the number of records. */
function count({ renderer }: ListView, changes: RecordChange[], isReplaced: boolean): void {
  const { model, parentCont } = renderer;
  const changed = (wanted: string) =>
    changes.filter(({ operation }) => operation === wanted).length;
  model.total = isReplaced ? changes.length : model.total + changed('ADD') - changed('DELETE');
  const counts = shownRecords(model.paging.currentPage, model.total, model.settings);
  for (const [name, value] of Object.entries(counts)) {
    $(parentCont).find(`[data-count="${name}"]`).text(value);
  }
}

/** Redraws only the records that have changed. */
function draw(view: ListView, changes: RecordChange[], options?: UpdateOptions): void {
  const { renderer } = view;
  // If the new list is empty, there are no changes that name the operation.
  const wanted = changes[0]?.operation ?? options?.operation?.trim().toUpperCase();
  if (wanted === 'REPLACE') {
    $(renderer.listBodyCont).empty();
    renderer.templateClass.dropAwaitedRows();
  }
  for (const change of changes) operations[change.operation](view, change, options);
  // Rows that a template of the server draws may still be missing, so only these operations can
  // leave the list empty.
  const isShorter = wanted === 'DELETE' || (wanted === 'REPLACE' && changes.length === 0);
  if (isShorter) renderer.tellIfEmpty();
  count(view, changes, wanted === 'REPLACE');
}

function tell(view: ListView, changes: RecordChange[], options?: UpdateOptions): void {
  for (const change of changes) view.viewConf.raiseEvent(VWEC.CELL_DATA_CHANGE, change, options);
  const { SUCCESS } = options?.callbackObject ?? {};
  const successMsg = 'Records updated/deleted successfully';
  if (isFunction(SUCCESS)) SUCCESS.call(view, { records: changes, options, successMsg });
}

const addsRows = ({ operation }: RecordChange) => operation === 'ADD' || operation === 'REPLACE';

/** The changes of lists whose new rows wait for their template, in their order. */
const awaited = new WeakMap<ListView, (() => void)[]>();

/** Shows the changes, and then tells business code, which may want to mark a new row. */
export function showChanges(view: ListView, changes: RecordChange[], options?: UpdateOptions) {
  const { renderer } = view;
  const { listBodyCont: body } = renderer;
  const show = () => {
    // A list that has been drawn again since then shows them already.
    if (renderer.listBodyCont === body) draw(view, changes, options);
    tell(view, changes, options);
  };
  const earlier = awaited.get(view);
  if (earlier) earlier.push(show);
  else if (!changes.some(addsRows)) show();
  else {
    const steps = [show];
    awaited.set(view, steps);
    const showAll = () => {
      awaited.delete(view);
      for (const step of steps) runSafely(step);
    };
    renderer.loadRowTemplate(view.whileAlive(showAll));
  }
}
