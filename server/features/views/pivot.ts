import { RequestFault } from '../../core/transport/requestFault';
import { numberOf, textOf } from './values';

export interface Pivot {
  rows?: string[];
  columns?: string[];
  data?: { field: string; aggr: string }[];
  /** The column for the name of each group. */
  label?: string;
}

const AGGREGATES = new Map<string, (one: number, other: number) => number>([
  ['sum', (one, other) => one + other],
  ['max', (one, other) => Math.max(one, other)],
  ['min', (one, other) => Math.min(one, other)],
]);

const textIn = (record: object, field: string) => textOf(record[field as keyof object]);

/** For a group without numbers this returns an empty text, which a chart draws as a gap. */
export function aggregate(group: object[], field: string, name: string): number | '' {
  const join = AGGREGATES.get(name);
  if (!join) throw new RequestFault(`Unknown aggregate "${name}"`);
  const numbers = group.map((record) => numberOf(textIn(record, field))).filter(Number.isFinite);
  // Rounding removes the errors of adding binary fractions.
  return numbers.length === 0 ? '' : Number(numbers.reduce(join).toPrecision(15));
}

/** Returns one record for each group of the row and column fields, in the order of the records. */
export function pivot(records: object[], seriesIds: string[], layout: Pivot): object[] {
  const { rows = [], columns = [], data = [], label } = layout;
  const keys = [...rows, ...columns];
  const groups = new Map<string, object[]>();
  for (const record of records) {
    const key = JSON.stringify(keys.map((field) => textIn(record, field)));
    groups.set(key, [...(groups.get(key) ?? []), record]);
  }
  const summed = seriesIds.filter((field) => !keys.includes(field));
  const figures = [...summed.map((field) => ({ field, aggr: 'sum' })), ...data];
  return [...groups].map(([key, group]) => {
    const values: string[] = JSON.parse(key);
    return Object.fromEntries([
      ...keys.map((field, index) => [field, values[index]]),
      ...figures.map(({ field, aggr }) => [field, aggregate(group, field, aggr)]),
      ...(label ? [[label, values.join(' / ')]] : []),
    ]);
  });
}
