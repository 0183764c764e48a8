/*
 * Filters a column by true or false. The chosen menu entry alone carries the value, so whatever
 * stands in the form data is not read.
 */
import { frameworkText } from '#core/texts/frameworkText';
import type { ColumnFilter } from './filterObject';
import { ValueFilter } from './valueFilter';

const values = new Map([
  ['bool_true', 'true'],
  ['bool_false', 'false'],
]);

export class FlagFilter extends ValueFilter {
  protected override readonly searchTypes = [...values.keys()];

  protected canCompare(): boolean {
    return true;
  }

  protected comparedValues(): Partial<ColumnFilter> {
    return { _VALUE_TXT: values.get(this.request.searchtype) };
  }

  /**
   * Any other search type gets an empty constraint, and `validate` then returns false although
   * `canCompare` is always true.
   */
  protected override get constraint(): string {
    return values.has(this.request.searchtype) ? 'strEquals' : '';
  }

  protected override searchTypeText(searchType: string): string {
    const value = values.get(searchType) ?? '';
    return frameworkText(`LBL_${value.toUpperCase()}`, value);
  }
}
