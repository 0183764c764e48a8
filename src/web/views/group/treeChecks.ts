import { LOGGER } from '#core/log/logger';
import type { Store } from '#core/store/store';
import { positionOf } from '../shared/recordMarks';
import { rowAbove, rowOf, rowsBelow, topRows } from './treeRows';

type Row = HTMLTableRowElement;

/** Marks the boxes that select records. A column of the view may show other ones. */
export const boxMark = '[data-chk-single="true"]';

const boxOf = (row?: Row) => row?.querySelector<HTMLInputElement>(boxMark);

const areChecked = (rows: Row[]): boolean => rows.every((row) => boxOf(row)?.checked);

function mark(row: Row, isChecked: boolean): void {
  const box = boxOf(row);
  if (box) box.checked = isChecked;
}

/** The box of a record selects it in the store. The box of a group is checked when all those directly below it are. */
export class TreeChecks {
  constructor(
    private readonly body: HTMLTableSectionElement,
    private readonly store: Store,
  ) {}

  /** Gives the state of a row's box to all records below it, or to the row's own record. */
  checkBelow(id: string | undefined, isChecked: boolean): void {
    const row = rowOf(this.body, id);
    if (row?.classList.contains('leaf')) this.select(row, isChecked);
    this.checkRows(rowsBelow(this.body, id), isChecked);
  }

  checkAll(isChecked: boolean): void {
    this.checkRows(topRows(this.body), isChecked);
  }

  /** Updates the boxes of the groups above a row. */
  settleAbove(row: Row, isChecked: boolean): void {
    const above = rowAbove(this.body, row);
    const areAll = isChecked && areChecked(rowsBelow(this.body, row.dataset.ttParentId));
    if (above) mark(above, areAll);
    LOGGER.info(`${this.store.getSelectedData().length} records are selected.`);
    if (above && areAll === isChecked) this.settleAbove(above, isChecked);
  }

  /** Sets the boxes of all groups from those of their records, the innermost groups first. */
  settleGroups(levels: number): void {
    for (let level = levels - 1; level >= 0; level -= 1) {
      for (const row of this.body.querySelectorAll<Row>(`:scope > [tree-level="${level}"]`)) {
        mark(row, areChecked(rowsBelow(this.body, row.dataset.ttId)));
      }
    }
  }

  private checkRows(rows: Row[], isChecked: boolean): void {
    for (const row of rows) {
      mark(row, isChecked);
      this.checkBelow(row.dataset.ttId, isChecked);
    }
  }

  private select(row: Row, isChecked: boolean): void {
    const box = boxOf(row);
    if (!box) return;
    const position = positionOf(box);
    if (isChecked) this.store.addSelectedData(position);
    // The server has to hear of a record that it had selected itself.
    else this.store.removeSelectedData(position, box.dataset.checked === 'true');
  }
}
