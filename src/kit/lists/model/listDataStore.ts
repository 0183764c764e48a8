import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { isArray } from '#core/values/kinds';
import { type RowCopy, withoutRow, withRow } from '../selection';
import type { ListModel, ListPage } from './listModel';

const differs = (row: RowCopy, record: StoreRecord | undefined, columnId: string): boolean =>
  String(row[columnId] ?? '') !== String(record?.[columnId] ?? '');

/**
 * Keeps the selection and the changes of a paging list. Each row keeps its number for as long as it
 * is shown.
 */
export class ListDataStore {
  /** Holds copies of the rows, or a single copy if only one row can be selected. */
  selectedData: unknown = [];
  isAllSelect = false;
  modifiedData: RowCopy[] = [];
  private firstNumber = 0;

  constructor(
    private readonly listview: { updateSelectedCount(count: number): void },
    private readonly model: Pick<ListModel, keyof ListPage>,
  ) {}

  get records(): StoreRecord[] {
    return this.model.records;
  }

  get actualTotalCount(): number {
    return this.model.total;
  }

  get additionalData(): Fields {
    return this.model.additionalData;
  }

  /** If no rows are kept, the selection is cleared, and the first row gets the number. */
  initializeData({ records, additionalData, total }: ListPage, kept = 0, firstNumber = 0): void {
    Object.assign(this.model, { records: this.records.slice(0, kept), additionalData, total });
    if (kept === 0) {
      this.firstNumber = firstNumber;
      this.modifiedData = [];
      this.updateSelectedData([], false, true);
    }
    this.addRecords(records);
  }

  addRecords(records: StoreRecord[]): void {
    const next = (this.records.at(-1)?.REC_CURR ?? this.firstNumber - 1) + 1;
    for (const [index, record] of records.entries()) record.REC_CURR = next + index;
    this.model.records = [...this.records, ...records];
    this.isAllSelect = false;
  }

  removeRecords(records: StoreRecord[]): void {
    this.model.records = this.records.filter((record) => !records.includes(record));
  }

  getRecords(): StoreRecord[] {
    return this.records;
  }

  getRow(rowIndex: number | string): RowCopy | undefined {
    const record = this.records.find(({ REC_CURR }) => REC_CURR === Number(rowIndex));
    return record && { ...record, rowIndex: Number(rowIndex) };
  }

  /** Returns the index among the rows on the screen, as business code counts them. */
  indexOf({ rowIndex }: RowCopy): number {
    return rowIndex - this.firstNumber;
  }

  /** Changes the selection of one row, or of all rows on the screen. */
  updateSelectedData(rows: RowCopy | RowCopy[], isAdded: boolean, isAll: boolean): void {
    const given = isArray(rows) ? (rows as RowCopy[]) : [rows as RowCopy];
    if (isAll) this.selectedData = isAdded ? given : [];
    else {
      for (const row of given) {
        const others = withoutRow(this.selectedData, row);
        this.selectedData = isAdded ? withRow(others, row) : others;
      }
    }
    this.isAllSelect = isAdded && (isAll || this.isAllSelect);
    this.listview.updateSelectedCount((this.selectedData as RowCopy[]).length);
  }

  /** Each selected cell counts, so a row is in the selection once for each of its selected cells. */
  countCell(row: RowCopy, isAdded: boolean): void {
    const rows = this.selectedData as RowCopy[];
    const known = rows.findIndex(({ rowIndex }) => rowIndex === row.rowIndex);
    const selected = isAdded ? [...rows, row] : rows.filter((_, index) => index !== known);
    this.selectedData = selected;
    this.listview.updateSelectedCount(selected.length);
  }

  /**
   * Keeps a changed value, or forgets it if it is the original one again. Returns whether it has
   * changed.
   */
  updateModifiedData(row: RowCopy, columnId: string): boolean {
    const isChanged = this.checkIfRecordModified(row, columnId);
    const known = this.modifiedData.find(({ rowIndex }) => rowIndex === row.rowIndex);
    if (known) known[columnId] = row[columnId];
    else if (isChanged) this.modifiedData.push(row);
    if (known && !this.hasChanges(known)) {
      this.modifiedData = this.modifiedData.filter((one) => one !== known);
    }
    return isChanged;
  }

  checkIfRecordModified(row: RowCopy, columnId: string): boolean {
    return differs(row, this.getRow(row.rowIndex), columnId);
  }

  private hasChanges(row: RowCopy): boolean {
    const record = this.getRow(row.rowIndex);
    return Object.keys(row).some((columnId) => differs(row, record, columnId));
  }

  getSelectedData(): unknown {
    return this.selectedData;
  }

  getModifiedData(): RowCopy[] {
    return this.modifiedData;
  }
}
