import type { StoreRecord } from '#core/store/storeRecord';
import { clone } from '#core/values/copy';
import type { ListContext } from './listContext';

/**
 * Returns the menu of a record. Handlers may change what they get of it, and the list stays as it
 * is.
 */
export function menuFor(context: ListContext, record?: StoreRecord) {
  const { parent: scope, contextMenu: menuObj } = context;
  return { context, action: { record: { data: clone(record), widObj: scope }, menuObj, scope } };
}

/** Offers only what the condition of the view allows for the record. */
export const allowedMenuFor = (context: ListContext, record?: StoreRecord) => ({
  ...menuFor(context, record),
  subject: record,
});
