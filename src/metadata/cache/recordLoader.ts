import { deviceTime } from '#core/dates/deviceTime';
import { LOGGER } from '#core/log/logger';
import { runSafely } from '#core/log/runSafely';
import { needs } from '#core/needs';
import { ajax, type RequestConfig } from '#core/server/ajax';
import { serverError } from '#core/server/answerChecks';
import { withoutNulls } from '#core/values/copy';
import { decode, encode } from '#core/values/encoding';
import { isEmpty, isObject } from '#core/values/kinds';
import { metadataCache } from './metadataCache';

export interface ServerAnswer {
  HEADER_VALUE?: { TXN_PROCESS_DATE_TIME?: string };
  response?: { value?: unknown };
}

export type Origin = 'memory' | 'cache' | 'server';

export interface RecordSource<T> {
  /** The metadata cache stores the record under this type and id. */
  type: string;
  id: string;
  /** The records that are kept for the life of the page, by id. */
  memory?: Map<string, T>;
  /** The record is passed on after this many milliseconds, or synchronously without a wait. */
  waits?: { memory?: number; cache?: number };
  /** Gets the value when such a wait begins. */
  whileWaiting?(value: T): void;
  /**
   * With this, the cached record is used only without a network, and the server is not asked then.
   */
  isCacheForOffline?: boolean;
  /**
   * With this, the cached record is used without a network, and if the server returns no record.
   */
  isCacheForFallback?: boolean;
  request: RequestConfig;
  /** With this, a load that begins while the same record is being loaded waits for that one. */
  isShared?: boolean;
  /** Replaces the core's own call to the server. */
  send?(request: RecordRequest): void;
  /** Returns the record in the server's answer. Without it, the whole answer is the record. */
  take?(answer: ServerAnswer): unknown;
  /**
   * Replaces `take` if one answer contains several records. All of them are stored, each under its
   * id.
   */
  takeAll?(answer: ServerAnswer): Map<string, unknown>;
  /** A record that fails this test is not stored. In the cache, it counts as unreadable. */
  isUsable?(record: unknown): boolean;
  /** A record that fails this test is requested at each start of the app. */
  isStorable?(record: unknown): boolean;
  /** Converts the record to the value that is passed on and kept in memory. */
  make?(record: unknown): T;
  /** Replaces the answer's time as the time of the record. */
  serverdatetime?: string;
  /** The texts for the log if a cached record cannot be read, or a record cannot be stored. */
  errors: { read: string; store: string };
}

type Handle<T> = (value: T, origin: Origin) => void;
/**
 * Gets no answer without a network, and if the user has been told already of an error or of the end of
 * the session. `lacksRecord` is true if the server answered without an error, but also without the
 * record.
 */
type Fail = (answer?: unknown, lacksRecord?: boolean) => void;

export interface RecordRequest extends Omit<RequestConfig, 'failure'> {
  failure?: Fail;
}

/**
 * A record is stored this many milliseconds after its answer, so that the screen is drawn first.
 */
export const writeBackWait = 100;

/**
 * The only way to load a record of metadata: from memory, from the cache, or from the server, whose
 * record is then stored in both. `fail` runs if none of them has it.
 */
export function loadRecord<T = unknown>(
  source: RecordSource<T>,
  handle: Handle<T>,
  fail?: Fail,
): void {
  const { id, memory } = source;
  const held = memory?.get(id);
  if (held !== undefined) handOver(source, held, 'memory', handle);
  else if (source.isShared) loadOnce(source, handle, fail);
  else loadMissing(source, handle, fail);
}

interface Caller {
  handle: Handle<unknown>;
  fail?: Fail;
}

/** Those who wait for each shared load, by what it asks for. */
const waiting = new Map<string, Caller[]>();

function loadOnce<T>(source: RecordSource<T>, handle: Handle<T>, fail?: Fail): void {
  const { type, id, request } = source;
  const key = encode([type, id, request.params]);
  const caller: Caller = { handle: handle as Handle<unknown>, fail };
  const earlier = waiting.get(key);
  if (earlier) {
    earlier.push(caller);
    return;
  }
  const callers = [caller];
  waiting.set(key, callers);
  const tell = (step: (caller: Caller) => void) => {
    waiting.delete(key);
    for (const one of callers) runSafely(() => step(one));
  };
  loadMissing(
    source,
    (...found) => tell((one) => one.handle(...found)),
    (...failure) => tell((one) => one.fail?.(...failure)),
  );
}

function loadMissing<T>(source: RecordSource<T>, handle: Handle<T>, fail?: Fail): void {
  const { type, id, isCacheForOffline, isCacheForFallback } = source;
  metadataCache.getMetaData(type, id, (text) => {
    const isOffline = needs.networkState !== 'ACTIVE';
    const isCacheFirst = isOffline || !(isCacheForOffline || isCacheForFallback);
    const serveCached = (): boolean => {
      const cached = readCached(source, text);
      if (cached !== undefined) handOver(source, cached, 'cache', handle);
      return cached !== undefined;
    };
    const fallBack: Fail = (...failure) => {
      if (!serveCached()) fail?.(...failure);
    };
    if (isCacheFirst && serveCached()) return;
    if (isCacheForOffline && isOffline) fail?.();
    else requestRecord(source, handle, isCacheForFallback && !isCacheFirst ? fallBack : fail);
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

function keep<T>({ memory, make }: RecordSource<T>, id: string, record: unknown): T {
  const value = make ? make(record) : (record as T);
  memory?.set(id, value);
  return value;
}

function readCached<T>(source: RecordSource<T>, text: string): T | undefined {
  if (isEmpty(text)) return undefined;
  try {
    const record = withoutNulls(decode(text));
    if (source.isUsable?.(record) === false) throw new Error('The record cannot be used.');
    return keep(source, source.id, record);
  } catch (error) {
    LOGGER.error(source.errors.read, error);
    return undefined;
  }
}

function requestRecord<T>(source: RecordSource<T>, handle: Handle<T>, fail?: Fail): void {
  const { send = ajax } = source;
  let isSettled = false;
  const failOnce: Fail = (...failure) => {
    if (isSettled) return;
    isSettled = true;
    fail?.(...failure);
  };
  send({
    ...source.request,
    success(answer) {
      // If the request shows no errors to the user, they arrive here. They must not be stored as
      // records.
      if (!isObject(answer) || serverError(answer)) return failOnce(answer);
      const values = keepRecords(source, answer);
      if (!values.has(source.id)) return failOnce(answer, true);
      isSettled = true;
      handle(values.get(source.id) as T, 'server');
    },
    failure: failOnce,
    // Nothing else runs if the user has been told of an error or of the end of the session.
    complete: () => failOnce(),
  });
}

function keepRecords<T>(source: RecordSource<T>, answer: ServerAnswer): Map<string, T> {
  const { take, takeAll } = source;
  const records = takeAll?.(answer) ?? new Map([[source.id, take ? take(answer) : answer]]);
  const values = new Map<string, T>();
  for (const [id, received] of records) {
    const record = withoutNulls(received);
    if (source.isUsable?.(record) === false) continue;
    if (source.isStorable?.(record) !== false) writeBack(source, id, record, answer);
    values.set(id, keep(source, id, record));
  }
  return values;
}

/** The text is created before the record is passed on, because its users change the record. */
function writeBack<T>(
  source: RecordSource<T>,
  id: string,
  record: unknown,
  answer: ServerAnswer,
): void {
  if (isEmpty(record)) return;
  const { type, errors } = source;
  const value = encode(record);
  const time = source.serverdatetime || answer.HEADER_VALUE?.TXN_PROCESS_DATE_TIME || deviceTime();
  const done = (isStored: boolean) => {
    if (!isStored) LOGGER.error(errors.store);
  };
  // With "N" the sync time does not change, since one record says nothing about the age of the
  // others.
  setTimeout(() => {
    metadataCache.storeMetaData(type, { id, value, serverdatetime: time }, done, undefined, 'N');
  }, writeBackWait);
}
