/*
 * Compares a column with the first value entered. A blank one makes the filter invalid.
 */
import type { ColumnFilter } from './filterObject';
import { ValueFilter } from './valueFilter';

export class TextFilter extends ValueFilter {
  protected canCompare(): boolean {
    return this.valueAt(0) !== '';
  }

  protected comparedValues(): Partial<ColumnFilter> {
    return { _VALUE_TXT: this.valueAt(0) };
  }
}
