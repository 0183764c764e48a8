import { listPaths, uniqueColumnPath } from '#core/store/listAnswer';
import { Store } from '#core/store/store';
import type { StoreConfig } from '#core/store/storeConfig';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import type { ListLoads } from './listLoads';

interface PageSettings
  extends Pick<
    StoreConfig,
    'params' | 'scope' | 'accumulate' | 'bufferSize' | 'groupEnabled' | 'groupingColumns'
  > {
  widgetId: string;
  /** The list may listen to the other events of its stores. */
  listeners?: StoreConfig['listeners'];
  /** May run twice, first with local records. The later records replace them. */
  answered(store: Store, records: StoreRecord[], additionalData?: Fields | null): void;
  /** Learns whether the list returns to its old state, which it doesn't if a newer load has begun since. */
  failed(returns: boolean): void;
}

/** Loads a page of a list in place of the load that is running. Each page has a store of its own. */
export function loadPage(
  loads: ListLoads<Store>,
  { widgetId, answered, failed, listeners, ...config }: PageSettings,
  Kind: typeof Store = Store,
): void {
  const store = new Kind({
    ...config,
    reader: { ...listPaths, idProperty: uniqueColumnPath },
    listeners: {
      ...listeners,
      load: (
        records: StoreRecord[],
        additionalData?: Fields | null,
        ...[, , isLocal]: unknown[]
      ) => {
        const isLast = !isLocal || store.dataController?.localDataParams.cancelLoad === true;
        if (loads.answer(store, isLast)) answered(store, records, additionalData);
      },
      loadfailed: () => failed(loads.fail(store)),
    },
    containerId: widgetId,
    dataController: true,
    id: `store-${widgetId}`,
  });
  loads.begin(store);
  store.reload();
}
