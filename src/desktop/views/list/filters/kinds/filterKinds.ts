import { ux } from '../../../../ux';
import type { ColumnFilter, ColumnFilterSettings } from './columnFilter';
import './dateFilter';
import './flagFilter';
import './listFilter';
import './numberFilter';
import { TextFilter } from './textFilter';

export type FilterClass = new (settings: ColumnFilterSettings) => ColumnFilter;

declare global {
  interface VqUx {
    /** The class for each kind of filter. Server scripts add their own. */
    filter: Record<string, FilterClass | undefined>;
  }
}

const kinds: Record<string, string> = {
  auto: 'string',
  int: 'numeric',
  float: 'numeric',
  bool: 'boolean',
};

/** Returns the class for a type of field. Types without a filter of their own are compared as text. */
export function filterClassOf(type = 'string'): FilterClass {
  const kind = kinds[type] ?? type;
  const name = `${kind.charAt(0).toUpperCase()}${kind.slice(1)}Filter`;
  return ux.filter[name] ?? TextFilter;
}
