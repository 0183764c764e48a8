import { LOGGER } from '#core/log/logger';
import { ajax } from '#core/server/ajax';
import { serverError } from '#core/server/answerChecks';
import { usualTimeout } from '#core/server/platformRequest';
import { loadLimit } from '#core/startup/loadLimit';
import { encode } from '#core/values/encoding';
import { isArray, isEmpty } from '#core/values/kinds';
import { preferences } from '../preferences/preferences';
import type { SyncListEntry } from '../store/backend';
import type { SyncEntry } from './entryRecords';

export interface Changes {
  METADATA: SyncEntry[];
  SYNC_TIME: string;
}

/** What the device has stored, and up to which time of the server. */
export interface Holdings {
  synctime: string;
  list: SyncListEntry[];
}

const notUnderstood =
  'The device keeps its old screens: the answer to SYNC_METADATA has no response.value with METADATA and SYNC_TIME.';

/**
 * Requests all changes since then. Calls back without changes if the request fails for any reason.
 */
export function requestChanges(
  { synctime, list }: Holdings,
  showsMask: boolean,
  done: (changes?: Changes) => void,
): void {
  let changes: Changes | undefined;
  ajax({
    params: {
      INPUT_LANGUAGE_ID: preferences.getPrimaryLang() || 'en_US',
      INPUT_ACTION: 'SYNC_METADATA',
      PAGE_CODE_TYPE: 'METADATA_SYNC',
      PRODUCT_NAME: 'VARNEL',
      INPUT_PRODUCT: 'VARNEL',
      INPUT_SUB_PRODUCT: 'VARNEL',
      INPUT_FUNCTION_CODE: 'VSBLTY',
      SYNC_TIME: synctime,
      SYNC_LIST: encode(list),
      JSON_TO_HASH_MAP_SUPPORT_FLAG: 'SYNC_LIST',
    },
    syncMode: showsMask,
    failureMessage: false,
    // The screens wait for the first sync, so it has a limit even if the installation sets none.
    timeout: usualTimeout() || loadLimit,
    success(answer) {
      changes = readChanges(answer);
      if (!changes) LOGGER.warn(notUnderstood);
    },
    // If the session has expired, neither `success` nor `failure` is called.
    complete: () => done(changes),
  });
}

function readChanges(answer: unknown): Changes | undefined {
  if (serverError(answer)) return undefined;
  const { response } = (answer ?? {}) as { response?: { value?: Partial<Changes> } };
  const { METADATA, SYNC_TIME } = response?.value ?? {};
  return isArray(METADATA) && !isEmpty(SYNC_TIME) ? { METADATA, SYNC_TIME } : undefined;
}
