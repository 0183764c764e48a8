import { isArray, isObject } from '#core/values/kinds';

type Item = Record<string, unknown>;

const whole = (value: unknown): number => Number.parseInt(String(value), 10) || 0;

/** A record may lack a list, and the server may write an empty text for an empty one, and null for a missing item. */
export const listOf = (items: unknown): Item[] => (isArray(items) ? items.filter(isObject) : []);

/** Counts come as numbers and as texts, and some records have none. */
export const sumOfField = (records: unknown, field: string): number =>
  listOf(records).reduce((sum, record) => sum + whole(record[field]), 0);
