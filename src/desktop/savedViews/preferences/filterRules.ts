import { isPlainAmount } from '#core/numbers/amountFormatter';
import { frameworkText } from '#core/texts/frameworkText';
import { dayOf } from '#forms/values/dates/typedDate';
import { comparisonOf, constraintText, signOf } from '#kit/lists/filters/constraints';
import {
  isForAccountGroups,
  restoredFilter,
  type SavedFilter,
} from '#kit/lists/filters/savedFilters';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { Entry, ViewColumn } from './viewColumns';

export type FilterKind = 'STRING' | 'DATE' | 'FLOAT';

/** The fields for the values of a filter. */
export type ValueField = 'text' | 'first' | 'second';

/** A condition on a column. Its amount is plain, and its dates have the format of requests. */
export interface FilterValues extends Record<ValueField, string> {
  column: string;
  constraint: string;
}

/** The comparisons for amounts are signs, which need no translation. */
const constraints: Record<FilterKind, [key: string, text: string][]> = {
  STRING: [
    ['strEquals', 'LBL_strEquals'],
    ['startsWith', 'LBL_startsWith'],
    ['endsWith', 'LBL_endsWith'],
    ['contains', 'LBL_contains'],
  ],
  DATE: [
    ['dtEquals', 'LBL_SINGLE'],
    ['range', 'LBL_RANGE'],
  ],
  FLOAT: [
    ['=', '='],
    ['>', '>'],
    ['>=', '>='],
    ['<', '<'],
    ['<=', '<='],
    ['<>', '!='],
  ],
};

export function filterKind(column: string): FilterKind {
  if (column.endsWith('_AMT')) return 'FLOAT';
  return column.endsWith('_DT') ? 'DATE' : 'STRING';
}

/**
 * Returns the conditions for a column. That of the saved view is always included, since the menus of a list offer
 * further ones.
 */
export function constraintEntries(kind: FilterKind, saved?: string): Entry[] {
  const entries = constraints[kind].map(([key, text]) => ({
    key,
    label: text.startsWith('LBL_') ? frameworkText(text, key) : text,
  }));
  if (!saved || entries.some(({ key }) => key === saved)) return entries;
  return [...entries, { key: saved, label: constraintText(saved) || saved }];
}

/** Returns the fields that a condition needs. Without a condition, that depends on the kind of the column. */
export function valueFields(kind: FilterKind, constraint: string): ValueField[] {
  switch (comparisonOf(constraint)) {
    case 'nothing':
      return [];
    case 'date':
      return ['first'];
    case 'range':
      return ['first', 'second'];
    case undefined:
      return kind === 'DATE' ? ['first'] : ['text'];
    default:
      return ['text'];
  }
}

/** Returns the fields with errors. A filter without a column isn't used, so it has none. */
export function filterFaults({
  column,
  constraint,
  ...values
}: FilterValues): (ValueField | 'constraint')[] {
  if (!column.trim()) return [];
  if (!constraint.trim()) return ['constraint'];
  const kind = filterKind(column);
  const needed = valueFields(kind, constraint);
  const blank = needed.filter((field) => !values[field].trim());
  if (blank.length) return blank;
  const isAmount = kind === 'FLOAT' && needed.includes('text');
  if (isAmount && !isPlainAmount(values.text)) return ['text'];
  const isSpan = Number(dayOf(values.second)) > Number(dayOf(values.first));
  return needed.includes('second') && !isSpan ? ['second'] : [];
}

/** Returns the filters of the view that the window can show. Those for groups of accounts are in another section. */
export function savedFilters(view: ViewMetadata, columns: ViewColumn[]): FilterValues[] {
  const saved = new WidgetMetadata({ VIEW_MD: view }).getViewFilters() as SavedFilter[];
  return saved
    .filter((filter) => !isForAccountGroups(filter))
    .slice(0, 2)
    .map((filter) => {
      const { FLD_COLUMN_ID: id, FLD_FILTER_TYPE: type, FLD_FILTER_VALUES: values = [] } = filter;
      const { _VALUE_DATE: first, _VALUE_DATE2: second } = restoredFilter(filter) ?? {};
      return {
        column: columns.find((column) => column.id === id)?.key ?? id,
        constraint: signOf(type),
        // The value may also be a number of days or months.
        text: String(values[0] ?? ''),
        first: String(first ?? ''),
        second: String(second ?? ''),
      };
    });
}
