import type { Fields } from './request';
import { RequestFault } from './requestFault';

/** Returns the list with this name from a field that holds JSON, or refuses the request. */
export function listInField<Item>(fields: Fields, field: string, name: string): Item[] {
  try {
    const list = JSON.parse(fields[field] ?? '')[name];
    if (Array.isArray(list)) return list;
  } catch {
    // A field that cannot be read is refused like one without the list.
  }
  throw new RequestFault(`${field} does not name ${name}`);
}
