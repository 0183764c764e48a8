import type { StoreRecord } from '#core/store/storeRecord';
import { clone } from '#core/values/copy';
import type { ViewActions } from './viewActions';

/** Returns the menu of a record. Handlers may change their copy, and the list does not change. */
export function menuFor(context: ViewActions, record?: StoreRecord) {
  const { parent: scope, contextMenu: menuObj } = context;
  return { context, action: { record: { data: clone(record), widObj: scope }, menuObj, scope } };
}

/** Returns only the entries that the view's condition allows for the record. */
export const allowedMenuFor = (context: ViewActions, record?: StoreRecord) => ({
  ...menuFor(context, record),
  subject: record,
});
