import { needs } from '#core/needs';
import { decode } from '#core/values/encoding';
import { isArray, isEmpty, isString } from '#core/values/kinds';
import { canSaveViews } from '../cache/savedViews';
import { expandShortKeys } from '../shortKeys/shortKeys';

/** The server sends one such entry for each type of metadata. */
export interface SyncEntry {
  type: string;
  data?: SyncRecord[];
}

interface SyncRecord {
  id: string;
  value: unknown;
  /** Holds the rows that fill a form's choice fields. */
  addData?: unknown;
  /** Holds the children of a container widget. */
  child_widget?: SyncEntry;
  child_widget_md?: SyncEntry;
}

/** One record to keep, or to forget when it is outdated. */
export interface CacheRecord {
  type: string;
  id: string;
  value?: unknown;
  isOutdated?: boolean;
}

type StoreFunction = (data: SyncRecord[]) => Iterable<CacheRecord>;

/** Some types have a single record, under the type's name. */
const single =
  (type: string): StoreFunction =>
  (data) =>
    data.map(({ value }) => ({ type, id: type, value }));

const byId =
  (type: string): StoreFunction =>
  (data) =>
    data.map(({ id, value }) => ({ type, id, value }));

const decoded = (value: unknown) => (isString(value) ? decode(value) : value);

/** One record brings a form with its sub-forms. */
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

/** A widget whose views the user can save is asked for at each start. */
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

/** The shell runs this record as script, so where it checks certificates it fetches the script itself. */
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

/** Returns the cache's records of an entry, in order; none of a type that isn't kept, or without a list. */
export function recordsOf(entry?: SyncEntry): Iterable<CacheRecord> {
  const storeFunction = containerMap.get(entry?.type ?? '');
  return storeFunction && isArray(entry?.data) ? storeFunction(entry.data) : [];
}
