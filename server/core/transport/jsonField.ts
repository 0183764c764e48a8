import type { Fields } from './request';
import { RequestFault } from './requestFault';

/** Returns the record or list from a field with JSON, or refuses the request. */
export function objectInField<Value = Record<string, unknown>>(
  fields: Fields,
  field: string,
): Value {
  try {
    const value = JSON.parse(fields[field] ?? '');
    if (typeof value === 'object' && value !== null) return value;
  } catch {
    // A field that cannot be read is refused like one that holds a plain value.
  }
  throw new RequestFault(`${field} holds no JSON object`);
}

/** Returns the list with this name from a field with JSON, or refuses the request. */
export function listInField<Item>(fields: Fields, field: string, name: string): Item[] {
  try {
    const list = JSON.parse(fields[field] ?? '')[name];
    if (Array.isArray(list)) return list;
  } catch {
    // A field that cannot be read is refused like one without the list.
  }
  throw new RequestFault(`${field} does not name ${name}`);
}
