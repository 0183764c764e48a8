import { deviceTime } from '#core/dates/deviceTime';
import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import { ajax, type RequestConfig } from '#core/server/ajax';
import { serverError } from '#core/server/answerChecks';
import { decode, encode } from '#core/values/encoding';
import { isEmpty, isObject } from '#core/values/kinds';
import { metadataCache } from './metadataCache';

interface ServerAnswer {
  HEADER_VALUE?: { TXN_PROCESS_DATE_TIME?: string };
  response?: { value?: unknown };
}

export type Origin = 'memory' | 'cache' | 'server';

export interface RecordSource<T> {
  /** The metadata cache keeps the record under this type and id. */
  type: string;
  id: string;
  /** Records that stay for the page's life, by id. */
  memory?: Map<string, T>;
  /** A record waits this many ms before it is handed over; without a wait it goes at once. */
  waits?: { memory?: number; cache?: number };
  /** Gets the value as such a wait begins. */
  whileWaiting?(value: T): void;
  /** The cached record serves only while there is no network, and then the server isn't asked. */
  isCacheForOffline?: boolean;
  request: RequestConfig;
  /** The record within the server's answer; without it the whole answer is the record. */
  take?(answer: ServerAnswer): unknown;
  /** A record that fails this test is not stored, and in the cache it counts as unreadable. */
  isUsable?(record: unknown): boolean;
  /** Turns the record into the value that is handed over and kept in memory. */
  make?(record: unknown): T;
  /** The record's time, where it isn't the one of the answer. */
  serverdatetime?: string;
  /** Log lines for a cached record that can't be read and for one that can't be stored. */
  errors: { read: string; store: string };
}

type Handle<T> = (value: T, origin: Origin) => void;
type Fail = (answer?: unknown) => void;

const writeBackWait = 100;

/**
 * This is the one road to a record of metadata: from memory, from the cache, from the server, which
 * then fills both. `fail` runs when none of them has it.
 */
export function loadRecord<T = unknown>(
  source: RecordSource<T>,
  handle: Handle<T>,
  fail?: Fail,
): void {
  const { id, memory } = source;
  const held = memory?.get(id);
  if (held === undefined) loadMissing(source, handle, fail);
  else handOver(source, held, 'memory', handle);
}

function loadMissing<T>(source: RecordSource<T>, handle: Handle<T>, fail?: Fail): void {
  const { type, id, isCacheForOffline } = source;
  metadataCache.getMetaData(type, id, (text) => {
    const isOffline = needs.networkState !== 'ACTIVE';
    const cached = isCacheForOffline && !isOffline ? undefined : readCached(source, text);
    if (cached !== undefined) handOver(source, cached, 'cache', handle);
    else if (isCacheForOffline && isOffline) fail?.();
    else requestRecord(source, (value) => handle(value, 'server'), fail);
  });
}

function handOver<T>(
  { waits, whileWaiting }: RecordSource<T>,
  value: T,
  origin: 'memory' | 'cache',
  handle: Handle<T>,
): void {
  const wait = waits?.[origin];
  if (wait === undefined) handle(value, origin);
  else {
    setTimeout(() => handle(value, origin), wait);
    whileWaiting?.(value);
  }
}

function keep<T>({ id, memory, make }: RecordSource<T>, record: unknown): T {
  const value = make ? make(record) : (record as T);
  memory?.set(id, value);
  return value;
}

function readCached<T>(source: RecordSource<T>, text: string): T | undefined {
  if (isEmpty(text)) return undefined;
  try {
    const record = decode(text);
    if (source.isUsable?.(record) === false) throw new Error('The record cannot be used.');
    return keep(source, record);
  } catch (error) {
    LOGGER.error(source.errors.read, error);
    return undefined;
  }
}

function requestRecord<T>(source: RecordSource<T>, handle: (value: T) => void, fail?: Fail): void {
  const { request, take } = source;
  ajax({
    ...request,
    success(answer) {
      // A call that shows no errors gets them here, and they must not be kept as records.
      if (!isObject(answer) || serverError(answer)) return fail?.(answer);
      const record = take ? take(answer) : answer;
      if (source.isUsable?.(record) === false) return fail?.(answer);
      writeBack(source, record, answer);
      handle(keep(source, record));
    },
    failure: fail,
  });
}

/** The text is made before the record is handed over, since its users change it. */
function writeBack<T>(source: RecordSource<T>, record: unknown, answer: ServerAnswer): void {
  if (isEmpty(record)) return;
  const { type, id, errors } = source;
  const value = encode(record);
  const time = source.serverdatetime || answer.HEADER_VALUE?.TXN_PROCESS_DATE_TIME || deviceTime();
  const done = (isStored: boolean) => {
    if (!isStored) LOGGER.error(errors.store);
  };
  setTimeout(() => {
    metadataCache.storeMetaData(type, { id, value, serverdatetime: time }, done, undefined, 'N');
  }, writeBackWait);
}
