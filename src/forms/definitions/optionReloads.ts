import { LOGGER } from '#core/log/logger';
import { runSafely } from '#core/log/runSafely';
import { needs } from '#core/needs';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { encode } from '#core/values/encoding';
import { isObject } from '#core/values/kinds';
import { loadRecord, type RecordSource } from '#metadata/cache/recordLoader';
import type { AdditionalData } from '../contract/definition';
import { contentOf, failedRequest, openingFields, unreadableCache } from './requests';

/** Gets undefined if neither the server nor the device has any lists. */
type Caller = (lists?: AdditionalData) => void;

interface ListsRecord {
  additionalData: AdditionalData;
}

/**
 * Without a network, the cached lists are passed on after this many milliseconds. The wait depends
 * on the kind of the device store.
 */
const offlineWaits: Record<string, number> = {
  whatwg_db: 50,
  localstorage: 300,
  globalstorage: 300,
};
const usualOfflineWait = 10;

function reloadFields(formId: string, itemIds: string[], extraParams?: RequestParams) {
  const items = Object.fromEntries(itemIds.map((id, position) => [`FIELD_${position}`, id]));
  const fields = {
    FORM_ID: formId,
    ADD_DATA_ITEM_IDS: encode(items),
    ADD_DATA_ITEM_COUNT: itemIds.length,
    JSON_TO_HASH_MAP_SUPPORT_FLAG: 'ADD_DATA_ITEM_IDS',
  };
  return openingFields('GET_ADDITIONAL_DATA_ACTION', fields, extraParams);
}

function listsSource(formId: string, params: RequestParams): RecordSource<ListsRecord> {
  const wait = offlineWaits[vq.persist?.getStorageKind() ?? ''] ?? usualOfflineWait;
  return {
    type: 'FORM_ADD_DATA',
    id: formId,
    isCacheForFallback: true,
    waits: needs.networkState === 'ACTIVE' ? undefined : { cache: wait },
    request: { params, failureMessage: false, error: () => LOGGER.error(failedRequest) },
    take: contentOf,
    isUsable: (record) => isObject(record) && isObject(record.additionalData),
    errors: { read: unreadableCache, store: 'Error while storing data cache' },
  };
}

/**
 * Loads the option lists of data-driven items. Equal reloads at the same time share one request.
 */
export class OptionReloads {
  /** The callers of each running request, by the text of its fields. */
  private readonly requestQueue = new Map<string, Caller[]>();

  load(formId: string, itemIds: string[], extraParams: RequestParams | undefined, caller: Caller) {
    const params = reloadFields(formId, itemIds, extraParams);
    const key = encode(params);
    const waiting = this.requestQueue.get(key);
    if (waiting) {
      waiting.push(caller);
      return;
    }
    const callers = [caller];
    this.requestQueue.set(key, callers);
    const answer: Caller = (lists) => {
      if (this.requestQueue.get(key) === callers) this.requestQueue.delete(key);
      for (const each of callers) runSafely(() => each(lists));
    };
    loadRecord(
      listsSource(formId, params),
      (record) => answer(record.additionalData),
      () => answer(),
    );
  }

  /** Makes later calls send a new request. The running requests still answer their own callers. */
  clear(): void {
    this.requestQueue.clear();
  }
}
