import { HeldRecords } from './heldRecords';
import type { RecordChange } from './recordChanges';
import type { StoreRecord } from './storeRecord';

type RecordMap = Record<string, StoreRecord>;

const emptyMap = () => Object.create(null);

/** Keeps the rows that the user has selected, and the state of each page's check boxes. */
export class SelectableRecords extends HeldRecords {
  selectedDataMap: RecordMap = emptyMap();
  /** The rows that were drawn as selected, but that the user has then deselected. */
  removeUpdatedDataMap: RecordMap = emptyMap();
  removeUpdatedData: unknown[] = [];
  /** The checked rows by page, and then by row index. */
  checkedDataMap: Record<string, RecordMap> = emptyMap();

  getSelections(): StoreRecord[] {
    return [...Object.values(this.selectedDataMap), ...Object.values(this.removeUpdatedDataMap)];
  }

  getExactSelections(): StoreRecord[] {
    return this.getSelections().filter((record) => record.CHECKED === true);
  }

  getSelectedData(): StoreRecord[] {
    return Object.values(this.selectedDataMap);
  }

  addSelectedData(index: number | string): void {
    const record = this.getAt(index);
    if (!record) return;
    this.select(record);
    const recordId = this.getId(record);
    const removed = this.removeUpdatedData.indexOf(recordId);
    if (removed >= 0) this.removeUpdatedData.splice(removed, 1);
    delete this.removeUpdatedDataMap[String(recordId)];
  }

  /** Selects a row while it is drawn, unless the user has deselected it before. */
  addSelectedDataOnFly(index: number | string): boolean {
    const record = this.getAt(index);
    if (!record || this.removeUpdatedData.includes(this.getId(record))) return false;
    this.select(record);
    return true;
  }

  /** With the flag, the deselection is remembered, because the row was drawn as selected. */
  removeSelectedData(index: number | string, remember?: boolean): void {
    const record = this.getAt(index);
    if (!record) return;
    const recordId = this.getId(record);
    delete this.selectedDataMap[String(recordId)];
    if (!remember) return;
    this.removeUpdatedData.push(recordId);
    this.removeUpdatedDataMap[String(recordId)] = record;
    record.CHECKED = false;
  }

  removeSelectedDataUniqueExists(index: number | string, remember?: boolean): void {
    const record = this.getAt(index);
    if (record && this.getUniqueId(record) !== '') this.removeSelectedData(index, remember);
  }

  /** What the user does next to the selected records must not include those that have left the list. */
  deselectRemoved(changes: RecordChange[]): void {
    for (const { operation, oldRecord } of changes) {
      if (operation !== 'DELETE') continue;
      const recordId = String(this.getId(oldRecord));
      delete this.selectedDataMap[recordId];
      delete this.removeUpdatedDataMap[recordId];
      for (const rows of Object.values(this.checkedDataMap)) {
        for (const [index, record] of Object.entries(rows)) {
          if (String(this.getId(record)) === recordId) delete rows[index];
        }
      }
    }
  }

  removeEntireSelectedData(): void {
    this.selectedDataMap = emptyMap();
    this.removeUpdatedDataMap = emptyMap();
    this.removeUpdatedData = [];
    this.checkedDataMap = emptyMap();
  }

  addCheckedData(page: number | string, index: number | string): void {
    const record = this.getAt(index);
    if (!record) return;
    record.CHECKED = true;
    this.checkedDataMap[page] ??= emptyMap() as RecordMap;
    this.checkedDataMap[page][index] = record;
  }

  removeCheckedData(page: number | string, index: number | string): void {
    delete this.checkedDataMap[page]?.[index];
  }

  /** Returns whether every row of the page is checked. */
  getCheckedDataCount(page: number | string): boolean {
    const marked = this.checkedDataMap[page];
    return this.records.every((_, index) => marked?.[index]?.CHECKED === true);
  }

  getCheckedDataArray(): StoreRecord[] {
    return Object.values(this.checkedDataMap).flatMap((rows) => Object.values(rows));
  }

  private select(record: StoreRecord): void {
    this.selectedDataMap[String(this.getId(record))] = record;
    record.CHECKED = true;
  }
}
