/*
 * Applies added, updated, merged, removed or replaced records to the shown list, then hands the
 * list to the renderer. With a data controller, the controller computes the new consolidated list
 * and notifies the listeners. Without one, a ChangeRecord function runs over the store's own
 * records, and the store raises "postupdate" itself, after the renderer has been updated. Both
 * routes assign a new list to the store before drawing it.
 */
import {
  addedRecords,
  addRecord,
  type ChangeRecord,
  changeRecords,
  putRecord,
  type RecordChange,
  removeRecord,
  replacements,
  updateRecord,
} from './recordChanges';
import { SelectableRecords } from './selectableRecords';
import type { StoreScope } from './storeConfig';
import type { Fields, StoreRecord } from './storeRecord';

/** Changes single records of a list on the screen, so that the view redraws only their rows. */
export class EditableRecords extends SelectableRecords {
  declare scope: StoreScope;
  additionalData?: Fields;
  /**
   * The name of the unique column, taken from the latest answer. While it is undefined, no given
   * record matches a stored one, so updates and removals change nothing and additions are
   * appended.
   */
  colId?: string;

  addData(given: StoreRecord[], options?: object): void {
    if (this.dataController) this.addDataViaController(given, options);
    else this.addRemoteData(given, options);
  }

  updateData(given: StoreRecord[], options?: object): void {
    if (this.dataController) this.updateDataViaController(given, options);
    else this.updateRemoteData(given, options);
  }

  mergeData(given: StoreRecord[], options?: object): void {
    if (this.dataController) this.mergeDataViaController(given, options);
    else this.mergeRemoteData(given, options);
  }

  removeData(given: StoreRecord[], options?: object): void {
    if (this.dataController) this.removeDataViaController(given, options);
    else this.removeRemoteData(given, options);
  }

  replaceData(given: StoreRecord[], options?: object): void {
    if (this.dataController) this.replaceDataViaController(given, options);
    else this.replaceRemoteData(given, options);
  }

  addDataViaController(given: StoreRecord[], options?: object): void {
    this.changeViaController('addData', given, options);
  }

  updateDataViaController(given: StoreRecord[], options?: object): void {
    this.changeViaController('updateData', given, options);
  }

  mergeDataViaController(given: StoreRecord[], options?: object): void {
    this.changeViaController('mergeData', given, options);
  }

  removeDataViaController(given: StoreRecord[], options?: object): void {
    this.changeViaController('removeData', given, options);
  }

  replaceDataViaController(given: StoreRecord[], options?: object): void {
    // Numbering restarts at 0 and writes into the given records. It comes first so that they carry
    // their marks when the controller receives them.
    this.markAnew(given);
    this.changeViaController('replaceData', given, options);
  }

  addRemoteData(given: StoreRecord[], options?: object): void {
    this.changeRemote(addRecord, given, options);
  }

  updateRemoteData(given: StoreRecord[], options?: object): void {
    this.changeRemote(updateRecord, given, options);
  }

  mergeRemoteData(given: StoreRecord[], options?: object): void {
    // putRecord places the given object itself in the list, and changeRemote marks only added
    // records, so a replacing record would otherwise lack marks. Added ones are numbered twice: if
    // the next number is 5, records 10 (held) and 15 (new) get 5 and 6, and then 15 gets 7.
    this.addUniqueRecAttributes(given);
    this.changeRemote(putRecord, given, options);
  }

  removeRemoteData(given: StoreRecord[], options?: object): void {
    this.changeRemote(removeRecord, given, options);
  }

  replaceRemoteData(given: StoreRecord[], options?: object): void {
    this.markAnew(given);
    // The list is a copy, so later changes to the caller's array don't reach it, though the
    // records are shared. It bypasses the keys, which keeps the given order and any duplicates.
    this.showRemote([...given], replacements(given), options);
  }

  /** The controller notifies the listeners of the change before the renderer has the new list. */
  private changeViaController(
    operation: 'addData' | 'updateData' | 'mergeData' | 'removeData' | 'replaceData',
    given: StoreRecord[],
    options?: object,
  ): void {
    const { dataController, consolidatedRecords } = this;
    if (!dataController) return;
    this.consolidatedRecords = dataController[operation](given, consolidatedRecords, options);
    this.render(this.consolidatedRecords);
  }

  protected changeRemote(change: ChangeRecord, given: StoreRecord[], options?: object): void {
    const { records, changes } = changeRecords(change, this.records, this.colId, given);
    // Marks are given only after the change, when it is known which records were really added. A
    // given record that is already in the list thus keeps its marks.
    this.addUniqueRecAttributes(addedRecords(changes));
    // This happens before "postupdate", so listeners no longer find removed records in the
    // selection.
    this.deselectRemoved(changes);
    this.showRemote(records, changes, options);
  }

  private showRemote(records: StoreRecord[], changes: RecordChange[], options?: object): void {
    this.records = records;
    this.render(records);
    // The event is raised even if nothing has changed; the list of changes is then empty.
    this.raiseEvent('postupdate', changes, this.additionalData, options);
  }

  private render(records: StoreRecord[]): void {
    const { renderer } = this.scope;
    // Without a renderer nothing is drawn, but the store's list has changed all the same.
    if (!renderer) return;
    renderer.records = records;
    renderer.eventHandler?.updateData(records);
  }
}
