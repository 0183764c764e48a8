import type { ChangedStore } from '#kit/widgets/wrapper/storeChange';
import { Row } from '../toolkit/data/row';
import type { Store } from '../toolkit/data/store';

type Fields = Record<string, unknown>;

interface Options {
  callbackObject?: { SUCCESS?: (told: object) => void };
}

/** Returns a store whose records business code can change, by the records themselves or by copies of them. */
export function changedRecords(store: Store): ChangedStore {
  function rowOf(record: Fields): Row | undefined {
    const [row] = store.queryBy(({ data, json }) => data === record || json === record);
    const key = store.keyOf(record);
    if (row || key === undefined) return row;
    // The server's records may have an id beside their unique column, and the copy only the latter.
    const hasId = store.reader.idOf(record) !== undefined;
    const keyIn = (one: Row) => (hasId ? one.id : one.get(store.uniqueColumn ?? ''));
    // The server may write a number where the script has a text.
    return store.queryBy((one) => String(keyIn(one)) === String(key))[0];
  }

  function add(record: Fields): void {
    if (!rowOf(record)) store.add(new Row({ ...record }, record, store.keyOf(record)));
  }

  function update(record: Fields): void {
    const row = rowOf(record);
    if (!row) return;
    for (const [field, value] of Object.entries(record)) row.set(field, value);
    row.commit();
  }

  const telling =
    (change: (records: Fields[]) => void) =>
    (records: object[], { callbackObject }: Options): void => {
      change(records as Fields[]);
      callbackObject?.SUCCESS?.({ records });
    };

  const withEach = (change: (record: Fields) => void) =>
    telling((records) => {
      for (const record of records) change(record);
    });

  return {
    addData: withEach(add),
    updateData: withEach(update),
    mergeData: withEach((record) => (rowOf(record) ? update(record) : add(record))),
    removeData: withEach((record) => {
      const row = rowOf(record);
      if (row) store.remove(row);
    }),
    replaceData: telling((records) => store.loadData(records)),
  };
}
