import { LOGGER } from '#core/log/logger';
import { clone } from '#core/values/copy';
import { isArray, isObject } from '#core/values/kinds';
import type { ItemDefinition } from '../contract/definition';
import type { ItemConfig } from '../contract/itemConfig';
import type { FormModel } from '../model/formModel';
import { isInRow, type ModelData } from '../model/modelData';
import type { FormScreenView } from '../screenView/formScreenView';
import { storedValue } from './fieldAddress';
import { dataItemsOf, isRowTable } from './rowItems';

export type RowsItem = Pick<
  ItemConfig,
  'model' | 'screenView' | 'formId' | 'itemType' | 'initialMultiplicity' | 'index' | 'multiFormId'
> & { children?: ItemDefinition[] };

/** The data in the model is either a list of records or one list for each field. */
type RowData = unknown[] | ModelData;

const listsIn = (data: RowData): unknown[][] =>
  isArray(data) ? [data] : Object.values(data).filter(isArray);

/**
 * Manages the number of rows in a repeated sub-form or a table of rows, and their data in the
 * model. The binding draws `count` rows. The data is never converted from one form to the other.
 */
export class RepeatedRows {
  /**
   * The id under which the model has the data of the rows. It is also the `multiFormId` of their
   * fields.
   */
  readonly id: string;
  count: number;
  private readonly model: FormModel;
  private readonly screenView: FormScreenView;
  private readonly isTable: boolean;
  private readonly itemIds: string[];
  private readonly firstCount: number;
  private readonly start: { count: number; data: RowData };

  /**
   * Prepares the model, which does not mark the form as changed. With `tellsStart`, the change
   * handlers run.
   */
  constructor(item: RowsItem, tellsStart = true) {
    this.model = item.model;
    this.screenView = item.screenView;
    this.isTable = isRowTable(item);
    this.id = item.formId;
    this.itemIds = dataItemsOf(item.children ?? []).flatMap(({ itemId }) => itemId ?? []);
    const multiplicity = Number.parseInt(String(item.initialMultiplicity), 10);
    this.firstCount = Math.max(multiplicity || (this.isTable ? 1 : 0), 0);
    this.count = this.firstCount;
    if (isInRow(item)) {
      LOGGER.error(`The model has no place for ${this.id} in a row of ${item.multiFormId}.`);
    }

    const isNew = !this.storedData();
    const data = this.followModel();
    this.start = { count: this.count, data: clone(data) };
    if (tellsStart && (isNew || !this.isTable)) this.model.updateValue(this.id, data, true);
  }

  /**
   * Uses data that the model has received since. A table then has one row for each record. A
   * sub-form keeps its number of rows, because business code adds the others.
   */
  followModel(): RowData {
    const stored = this.storedData();
    if (this.isTable) {
      const lengths = stored ? listsIn(stored).map(({ length }) => length) : [this.firstCount];
      this.changeCount(Math.max(0, ...lengths));
    }
    return this.complete();
  }

  /** Returns the index of the new row, which shows the model's values at that index. */
  add(): number {
    this.count++;
    this.complete();
    this.model.setDataChanged(true);
    return this.count - 1;
  }

  /**
   * Removes the rows from `first` to `last`, or by default to the end. Returns their indexes in
   * reverse order, so that each is still right when the binding removes its row.
   */
  remove(first: number, last = this.count - 1): number[] {
    const indexes = Array.from({ length: this.count }, (_, index) => index)
      .filter((index) => index >= first && index <= last)
      .reverse();
    for (const index of indexes) {
      this.model.entries.note(this.model.md, { itemId: '', index, multiFormId: this.id });
      for (const list of listsIn(this.storedData() ?? [])) list.splice(index, 1);
      this.screenView.removeRow(this.id, index);
      this.model.noteRemovedRow(this.id, index);
      this.count--;
      this.model.setDataChanged(true);
    }
    return indexes;
  }

  /** Restores the initial rows and values. The binding draws all rows again. */
  reset(): void {
    this.changeCount(0);
    this.count = this.start.count;
    this.model.updateField(this.id, clone(this.start.data));
  }

  /** Returns the present values of a row by their item ids. */
  valuesAt(index: number): ModelData {
    const { id: multiFormId, model, itemIds } = this;
    const read = (itemId: string) => storedValue(model.md, { itemId, index, multiFormId }) ?? '';
    return Object.fromEntries(itemIds.map((itemId) => [itemId, read(itemId)]));
  }

  private changeCount(count: number): void {
    for (let last = this.count - 1; last >= count; last--) this.screenView.removeRow(this.id, last);
    this.count = count;
  }

  private storedData(): RowData | undefined {
    const data = this.model.getValue(this.id);
    return isArray(data) || isObject(data) ? data : undefined;
  }

  /** Adds the missing lists, records and entries. Existing values in the model do not change. */
  private complete(): RowData {
    const data = this.storedData() ?? (this.isTable ? [] : {});
    if (isArray(data)) {
      for (let index = 0; index < this.count; index++) {
        if (!isObject(data[index])) data[index] = {};
        for (const itemId of this.itemIds) (data[index] as ModelData)[itemId] ??= '';
      }
    } else {
      for (const itemId of this.itemIds) data[itemId] ??= [];
    }
    this.model.updateField(this.id, data);
    return data;
  }
}
