import { isArray, isObject } from '#core/values/kinds';
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';

export const rowsId = 'REPORT_FILTER_COMPOSITE';

const fields = [
  'FILTERCOLUMN_TO_DISP',
  'FILTERCOLUMN',
  'FILTERCRITERIA',
  'FILTER_CRIT_TO_DISP',
  'DATA',
] as const;

export type Filter = Record<(typeof fields)[number], string>;

/** The server's value for a filter without one. */
const noValue = 'null';

/** Returns the model's data for rows that show these filters: one list for each field. */
export function rowDataOf(filters: Filter[]): ModelData {
  const rows = filters.map((one) => (one.DATA === noValue ? { ...one, DATA: '' } : one));
  return Object.fromEntries(fields.map((field) => [field, rows.map((row) => row[field])]));
}

/** Manages the form's filter rows, and the list of them for the server. */
export class FilterRows {
  constructor(private readonly form: FormManager) {}

  /** Returns one entry for each row, also for a row without a column. */
  all(): Filter[] {
    const valueAt = (field: string, index: number) =>
      String(this.form.model.getValue(field, index, rowsId) ?? '');
    return Array.from(
      { length: this.count() },
      (_, index) =>
        Object.fromEntries(fields.map((field) => [field, valueAt(field, index)])) as Filter,
    );
  }

  indexOf(column: string): number {
    return this.all().findIndex(({ FILTERCOLUMN }) => FILTERCOLUMN === column);
  }

  /** Replaces the row of the filter's column. The first filter fills the form's empty first row. */
  put(filter: Filter): void {
    let index = this.indexOf(filter.FILTERCOLUMN);
    if (index < 0) {
      const hasSpareRow = this.count() === 1 && this.indexOf('') === 0;
      if (!hasSpareRow) this.form.addNext(rowsId);
      index = this.count() - 1;
    }
    for (const field of fields) this.form.model.setValue(field, filter[field], true, index, rowsId);
  }

  remove(index: number): void {
    this.form.removeAt(index, rowsId);
  }

  /** A form starts with the number of rows in its metadata, whatever its model holds. This adds the others. */
  drawStored(): void {
    const data = this.form.model.getValue(rowsId);
    const stored = isObject(data) && isArray(data.FILTERCOLUMN) ? data.FILTERCOLUMN.length : 0;
    for (let count = this.count(); count < stored; count++) this.form.addNext(rowsId);
  }

  rebuildList(): void {
    const list = this.all()
      .filter(({ FILTERCOLUMN }) => FILTERCOLUMN !== '')
      .map((filter) => ({ ...filter, DATA: filter.DATA || noValue }));
    this.form.model.setValue('REPORT_FILTER_LIST', list);
    this.form.setVisibleFields(['REPORT_FILTER_GRID'], list.length > 0);
  }

  private count(): number {
    return this.form.getNumberOfSubForms(rowsId) ?? 0;
  }
}
