import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import { decode } from '#core/values/encoding';
import { isArray, isEmpty, isString } from '#core/values/kinds';
import { canSaveViews } from '../cache/savedViews';
import { expandShortKeys } from '../shortKeys/shortKeys';

/** The server's entry for one type of metadata. */
export interface SyncEntry {
  type: string;
  data?: SyncRecord[];
}

interface SyncRecord {
  id: string;
  value: unknown;
  /** The options of a form's choice fields. */
  addData?: unknown;
  /** The children of a container widget. */
  child_widget?: SyncEntry;
  child_widget_md?: SyncEntry;
}

/** A record to store or, if it is outdated, to delete. */
export interface CacheRecord {
  type: string;
  id: string;
  value?: unknown;
  isOutdated?: boolean;
}

type StoreFunction = (data: SyncRecord[]) => Iterable<CacheRecord>;

/** Some types have a single record, with the type's name as its id. */
const single =
  (type: string): StoreFunction =>
  (data) =>
    data.map(({ value }) => ({ type, id: type, value }));

const byId =
  (type: string): StoreFunction =>
  (data) =>
    data.map(({ id, value }) => ({ type, id, value }));

const decoded = (value: unknown) => (isString(value) ? decode(value) : value);

/** One record contains a form with its sub-forms. */
function* getFormMetadata(data: SyncRecord[]): Iterable<CacheRecord> {
  for (const { id, value, addData } of data) {
    const forms: { f1: string }[] = decoded(value);
    if (!isEmpty(addData)) {
      yield { type: 'FORM_ADD_DATA', id, value: expandShortKeys(decoded(addData)) };
    }
    for (const form of forms) {
      if (!isEmpty(form)) yield { type: 'FORM', id: form.f1, value: expandShortKeys(form) };
    }
  }
}

/**
 * If the user can save views of a widget, its metadata is requested at each start and not stored.
 */
function* getWidgetMetaData(data: SyncRecord[]): Iterable<CacheRecord> {
  for (const { id, value } of data) {
    const { VIEW_MD } = decoded(value);
    if (!isEmpty(VIEW_MD)) yield { type: 'WIDGET', id, value, isOutdated: canSaveViews(VIEW_MD) };
  }
}

function* getMultiWidgetMetadata(data: SyncRecord[]): Iterable<CacheRecord> {
  for (const { id, value, child_widget, child_widget_md } of data) {
    yield* recordsOf(child_widget);
    yield* recordsOf(child_widget_md);
    yield { type: 'MULTI_WIDGET', id, value };
  }
}

/**
 * This record runs as a script. If the app checks certificates, it loads the script itself, so the
 * record is not stored.
 */
function getResourceBundleMetadata(data: SyncRecord[]): CacheRecord[] {
  if (needs.pinnedRequests) return [];
  return [...single('JSRBL')(data.filter(({ value }) => isString(value)))];
}

const containerMap = new Map<string, StoreFunction>([
  ['FORM_CONTAINER', byId('FORM_CONTAINER')],
  ['FORM', getFormMetadata],
  ['WIDGET_MD', byId('WIDGET_MD')],
  ['WIDGET', getWidgetMetaData],
  ['MULTI_WIDGET', getMultiWidgetMetadata],
  ['JSLOADER', single('JSLOADER')],
  ['WORKSPACES', single('WORKSPACES')],
  ['MENU', single('MENU')],
  ['TARVO', single('TARVO')],
  ['APP_', single('APP_CONTAINER')],
  ['ENTITLEMENT', single('ENTITLEMENT')],
  ['PREFERENCES', single('PREFERENCES')],
  ['GLOBAL_CURRENCY', single('GLOBAL_CURRENCY')],
  ['JSRBL', getResourceBundleMetadata],
  ['DYNAMIC_WIDGET_MD', byId('DYNAMIC_WIDGET_MD')],
]);

/**
 * Returns the records of an entry for the cache, in order. There are none for types that are not
 * stored, or without a list.
 */
export function recordsOf(entry?: SyncEntry): Iterable<CacheRecord> {
  if (!entry) return [];
  const { type, data } = entry;
  const storeFunction = containerMap.get(type);
  if (storeFunction && isArray(data)) return storeFunction(data);
  LOGGER.warn(
    `The sync passes over ${type}: it has no list of data, or is of a type that the app does not store.`,
  );
  return [];
}
