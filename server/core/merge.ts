type Values = Record<string, unknown>;

const isRecord = (value: unknown): value is Values =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Returns a copy of the values with the changes. Nested records are merged too. */
export function merge<T extends object>(values: T, changes: object = {}): T {
  const merged = { ...values } as Values;
  for (const [name, change] of Object.entries(changes)) {
    const value = merged[name];
    merged[name] = isRecord(value) && isRecord(change) ? merge(value, change) : change;
  }
  return merged as T;
}
