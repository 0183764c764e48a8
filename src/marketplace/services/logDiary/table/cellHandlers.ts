/*
 * Handles the changes in a log table that affect more than the changed cell. Loading the module
 * registers a handler for each listed column of each diary. The handlers first bring the dependent
 * cells up to date, and finally record the changed cell itself. Switching the agreement off also
 * leads to the handler for clauses, through a change event.
 */
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { cellsBeside, columnOf, readCell, resetCell, writeCell } from '../../grid/cells';
import { judgeCell } from '../../grid/faults';
import type { ColumnChange } from '../../grid/inlineEdit';
import { countClauses, followSwitches } from '../../grid/rowState';
import type { Side } from '../../sides';
import { diaries } from '../diaries';
import './recordCell';
import { withClause } from './rules/clauseNumbers';

type CellHandler = (change: ColumnChange) => void;

/** Opens the cells that depend on a switch, or resets and closes them. */
function turnCells(control: Element): void {
  const cells = cellsBeside(control).filter(
    (cell) => cell.getAttribute('data-opened-by') === columnOf(control),
  );
  // Closed cells get their first values back before they are judged, so a fault in a dropped entry
  // disappears: '7,5' becomes '8' again, without a message.
  if (readCell(control) !== true) cells.forEach(resetCell);
  followSwitches(cells);
  cells.forEach(judgeCell);
}

const record: CellHandler = ({ scope, event, setModelData }) => setModelData.call(scope, event);

const turnDelivery: CellHandler = (change) => {
  turnCells(change.elem);
  record(change);
};

const cellOf = (row: Element[], column: string) => row.find((cell) => columnOf(cell) === column);

/** If the terms of the agreement don't apply, the row has no clause, whatever it had at first. */
const turnAgreement: CellHandler = (change) => {
  const { elem } = change;
  turnCells(elem);
  const clause = cellOf(cellsBeside(elem), 'sla_clause');
  if (clause && readCell(elem) !== true) {
    writeCell(clause, '');
    // Writing a value by script raises no event. This one makes `chooseClause` renumber the other
    // rows.
    clause.dispatchEvent(new Event('change', { bubbles: true }));
  }
  record(change);
};

/** Renumbers the uses of the clauses, and records each row that this changes. */
const chooseClause: CellHandler = (change) => {
  const { elem, scope } = change;
  const clauses = [
    ...(elem.closest('.logDiaryTable')?.querySelectorAll('[data-attrib-val]') ?? []),
  ];
  const numbers = clauses.map((clause) => cellOf(cellsBeside(clause), 'sla_instance'));
  // A row without a number counts as 0, which is written back as an empty text below.
  const before = clauses.map((clause, index) => ({
    clause: clause.getAttribute('data-attrib-val') ?? '',
    instance: Number(numbers[index]?.textContent) || 0,
  }));
  // If three rows use clause A as 1, 2 and 3, and the second changes to B, the numbers become 1, 1
  // and 2. The first row is then skipped below, as its number stays.
  const after = withClause(before, clauses.indexOf(elem), String(readCell(elem)));
  for (const [index, { instance }] of after.entries()) {
    const number = numbers[index];
    if (!number || instance === before[index]?.instance) continue;
    writeCell(number, instance || '');
    // The user didn't change this cell, so it has to be recorded here.
    updateServiceLogModelData(number, undefined, scope.modelData);
  }
  countClauses(clauses);
  record(change);
};

const handlers: Record<Side, Record<string, CellHandler>> = {
  Seller: { isActive: turnDelivery },
  Consignee: {
    isActive: turnDelivery,
    sla_required: turnAgreement,
    sla_clause: chooseClause,
  },
};

for (const { side, widgetId } of Object.values(diaries)) {
  for (const [column, handler] of Object.entries(handlers[side])) {
    VWEH.registerHandler(`${widgetId}_${column}`, VWEC.WUX_CHANGE, handler);
  }
}
