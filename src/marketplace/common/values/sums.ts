type Records = readonly Record<string, unknown>[];

const whole = (value: unknown): number => Number.parseInt(String(value), 10) || 0;

/** Counts come as numbers and as texts, and some records have none. */
export const sumOf = (records: Records | undefined, field: string): number =>
  (records ?? []).reduce((sum, record) => sum + whole(record[field]), 0);
