import { isPlainAmount } from '#core/numbers/amountFormatter';
import { VRB } from '#core/texts/resourceBundle';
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

/** The user fills in these fields of a filter. */
export type ValueField = 'text' | 'first' | 'second';

/** Is a condition on a column, with a plain amount and with dates as requests have them. */
export interface FilterValues extends Record<ValueField, string> {
  column: string;
  constraint: string;
}

/** Amounts are compared by signs, which need no translation. */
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
 * Returns the conditions that a column offers. The one with which the view was saved is always among them, since
 * the menus of a list know further ones.
 */
export function constraintEntries(kind: FilterKind, saved?: string): Entry[] {
  const entries = constraints[kind].map(([key, text]) => ({
    key,
    label: text.startsWith('LBL_') ? VRB.getFWBundleValue(text) || key : text,
  }));
  if (!saved || entries.some(({ key }) => key === saved)) return entries;
  return [...entries, { key: saved, label: constraintText(saved) || saved }];
}

/** Says which fields a condition needs. Before one is chosen, the kind of the column decides. */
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

/** Returns the fields because of which a filter can't be saved. One without a column is none. */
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

/** Returns the filters of the view for which the window has a place. The groups of accounts have one of their own. */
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
        // A number of days or months stands there, too.
        text: String(values[0] ?? ''),
        first: String(first ?? ''),
        second: String(second ?? ''),
      };
    });
}
