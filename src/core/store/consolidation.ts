import { id } from '../values/ids';
import { isArray, isEmpty } from '../values/kinds';
import { appendMissing } from './appendMissing';
import {
  addedRecords,
  addRecord,
  type ChangeRecord,
  changeRecords,
  mergeRecord,
  putRecord,
  type RecordChange,
  removeRecord,
  replacements,
  updateRecord,
} from './recordChanges';
import type { Store } from './store';
import type { Fields, StoreRecord } from './storeRecord';

/**
 * The widget's last local answer with defaults for missing members. It is empty if there is none.
 */
export interface LocalDataParams {
  localData?: StoreRecord[] | Fields;
  /** With false, no load mask is shown during the request. */
  syncMode?: boolean;
  /** With true, only the local records are shown, and no request is sent. */
  cancelLoad?: boolean;
  /** With true, the local records are merged into every answer of the server. */
  dataMerge?: boolean;
  localAdditionalData?: Fields;
  localDataUniqueColumn?: string;
}

interface Holder {
  data?: StoreRecord[];
}

/** Combines local and server records in the one list that the views of a widget show. */
export class Consolidation {
  localDataParams: LocalDataParams = {};

  readonly store: Store;

  constructor(readonly initialConfig: { store: Store }) {
    this.store = initialConfig.store;
  }

  /** Server records come first. Local ones follow if the widget wants them merged. */
  dataMerging(records: StoreRecord[]): StoreRecord[] {
    const local = this.recordsToMerge();
    if (local) this.merge({ data: records }, { data: local }, this.uniqueColumn());
    return records;
  }

  /** Merges local records that arrive late. If a record is already in the list, that one stays. */
  dataMergeLocalOnPriority(consolidated: StoreRecord[], given: StoreRecord[]): StoreRecord[] {
    const { localDataUniqueColumn } = this.localDataParams;
    const local = (localDataUniqueColumn && this.recordsToMerge()) || given;
    this.merge({ data: consolidated }, { data: local }, this.uniqueColumn());
    return consolidated;
  }

  merge(remote: Holder, local: Holder, column: string): Holder {
    if (!isArray(remote.data)) return { data: local.data };
    if (isArray(local.data)) appendMissing(remote.data, local.data, column);
    return { data: remote.data };
  }

  insert(item: StoreRecord, holder: Required<Holder>, column: string): void {
    appendMissing(holder.data, [item], column);
  }

  addData(given: StoreRecord[], consolidated: StoreRecord[], options?: object): StoreRecord[] {
    return this.change(addRecord, given, consolidated, options);
  }

  updateData(given: StoreRecord[], consolidated: StoreRecord[], options?: object): StoreRecord[] {
    return this.change(updateRecord, given, consolidated, options);
  }

  mergeData(given: StoreRecord[], consolidated: StoreRecord[], options?: object): StoreRecord[] {
    return this.change(mergeRecord, given, consolidated, options);
  }

  removeData(given: StoreRecord[], consolidated: StoreRecord[], options?: object): StoreRecord[] {
    return this.change(removeRecord, given, consolidated, options);
  }

  replaceData(given: StoreRecord[], _consolidated: StoreRecord[], options?: object): StoreRecord[] {
    this.tell(replacements(given), options);
    return [...given];
  }

  private change(
    change: ChangeRecord,
    given: StoreRecord[],
    consolidated: StoreRecord[],
    options?: object,
  ): StoreRecord[] {
    if (isEmpty(given)) {
      this.tell([], options);
      return consolidated;
    }
    const { records, changes } = changeRecords(change, consolidated, this.keyColumn(), given);
    this.addToLocalRecords(this.store.addUniqueRecAttributes(addedRecords(changes)));
    this.store.deselectRemoved(changes);
    this.tell(changes, options);
    return records;
  }

  private addToLocalRecords(added: StoreRecord[]): void {
    if (added.length === 0 || isEmpty(this.localDataParams.localData)) return;
    this.store.localDataRecords = changeRecords(
      putRecord,
      this.store.localDataRecords ?? [],
      this.keyColumn(),
      added,
    ).records;
  }

  private tell(changes: RecordChange[], options?: object): void {
    this.store.raiseEvent('postupdate', changes, this.store.additionalData, options);
  }

  private recordsToMerge(): StoreRecord[] | undefined {
    const { dataMerge, localData } = this.localDataParams;
    return dataMerge && isArray(localData) && localData.length > 0 ? localData : undefined;
  }

  /** For changes of single records, the column in the server's answer also identifies them. */
  private keyColumn(): string {
    return this.localDataParams.localDataUniqueColumn || this.store.colId || id();
  }

  /**
   * If the widget names no column, this is a name that no record has. So no two records are equal.
   */
  private uniqueColumn(): string {
    return this.localDataParams.localDataUniqueColumn || id();
  }
}
