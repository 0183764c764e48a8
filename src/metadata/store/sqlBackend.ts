import { LOGGER } from '#core/log/logger';
import { NoAnswer } from '#core/startup/loadLimit';
import { answerOf } from '#device/container/answerOf';
import {
  container,
  type SqlDatabase,
  type SqlResult,
  type SqlTransaction,
} from '#device/container/container';
import {
  type Backend,
  noSyncTime,
  type StoredRecord,
  type SyncListEntry,
  storeName,
  syncTimeKey,
} from './backend';

const version = '1.0';

/** In milliseconds. The start keeps a slow phone busy, so this is longer than for other calls. */
const answerLimit = 10_000;

const statements = {
  createmetasynctracker:
    'CREATE TABLE IF NOT EXISTS synctracker (trackerkey TEXT PRIMARY KEY, serverdate TEXT)',
  createmeta: `CREATE TABLE IF NOT EXISTS metadata (type TEXT, storagekey TEXT PRIMARY KEY,
    metadataid TEXT, value TEXT, version TEXT, servertime TEXT)`,
  getmeta: 'SELECT value FROM metadata WHERE type = ? AND storagekey = ?',
  setmeta: `INSERT OR REPLACE INTO metadata
    (type, storagekey, metadataid, value, version, servertime) VALUES (?, ?, ?, ?, ?, ?)`,
  updatesynctime: 'INSERT OR REPLACE INTO synctracker (trackerkey, serverdate) VALUES (?, ?)',
  getsynctime: 'SELECT serverdate FROM synctracker WHERE trackerkey = ?',
  getListByGroup: `SELECT type, group_concat(metadataid, ',') AS metadatagrp,
    (SELECT serverdate FROM synctracker WHERE trackerkey = '${syncTimeKey}') AS synctime
    FROM metadata GROUP BY type`,
  removemeta: 'DELETE FROM metadata WHERE storagekey = ?',
  removeTrackerOfNothing: 'DELETE FROM synctracker WHERE NOT EXISTS (SELECT 1 FROM metadata)',
  removeAllMetaData: 'DELETE FROM metadata',
  removeAllMetaDataTracker: 'DELETE FROM synctracker',
};

/** A statement with its bound values. */
type BoundStatement = [keyof typeof statements, ...string[]];
type Row = Record<string, string | null>;

const rowsOf = ({ rows }: SqlResult) =>
  Array.from({ length: rows.length }, (_, position) => rows.item(position) as Row);

/** Stores the records in the phone's embedded database. */
export class SqlBackend implements Backend {
  readonly kind = 'whatwg_db';
  private isCreated = false;
  /**
   * Set once a transaction was never answered. Nothing is read or written then until the next
   * start, since a removal that was lost would bring another user's records back.
   */
  private isSilent = false;
  /**
   * The transaction before the next one. The first start stores hundreds of records at once, and
   * their time in the queue must not count as silence.
   */
  private last: Promise<unknown> = Promise.resolve();

  constructor(private readonly database: SqlDatabase) {
    this.create();
  }

  /** Returns undefined outside the phone app. */
  static open(): SqlBackend | undefined {
    const database = container.sqlite?.open({
      name: storeName,
      location: 1,
      androidImplementation: 2,
      androidLockWorkaround: true,
    });
    return database && new SqlBackend(database);
  }

  get(type: string, key: string, answer: (value: string | null) => void): void {
    this.run([['getmeta', type, key]], (rows) => answer(rows?.[0]?.value ?? null));
  }

  set(record: StoredRecord, movesSyncTime: boolean, report: (isDone: boolean) => void): void {
    const { key, type, id, value, serverdatetime } = record;
    const steps: BoundStatement[] = [['setmeta', type, key, id, value, version, serverdatetime]];
    if (movesSyncTime) steps.push(['updatesynctime', syncTimeKey, serverdatetime]);
    this.run(steps, (rows) => report(Boolean(rows)));
  }

  remove({ key }: { key: string }, report: (isDone: boolean) => void): void {
    this.run([['removemeta', key], ['removeTrackerOfNothing']], (rows) => report(Boolean(rows)));
  }

  removeAll(report: (isDone: boolean) => void): void {
    const steps: BoundStatement[] = [['removeAllMetaDataTracker'], ['removeAllMetaData']];
    this.run(steps, (rows) => report(Boolean(rows)));
  }

  getSyncTime(answer: (time: string) => void): void {
    this.run([['getsynctime', syncTimeKey]], (rows) => answer(rows?.[0]?.serverdate ?? ''));
  }

  updateSyncTime(time: string): void {
    this.run([['updatesynctime', syncTimeKey, time]]);
  }

  getSyncList(answer: (list: SyncListEntry[]) => void): void {
    this.run([['getListByGroup']], (rows = []) =>
      answer(
        rows.map(({ type, metadatagrp, synctime }) => ({
          keys: metadatagrp?.split(',') ?? [],
          type: type ?? '',
          synctime: synctime || noSyncTime,
        })),
      ),
    );
  }

  /** A full database refuses the write itself. */
  hasRoom(): boolean {
    return true;
  }

  private run(steps: BoundStatement[], done?: (rows?: Row[]) => void): void {
    if (!this.isCreated) this.create();
    this.execute(steps, done);
  }

  /** Tries to create the table until that succeeds. Later steps wait for it. */
  private create(): void {
    this.execute([['createmetasynctracker'], ['createmeta']], (rows) => {
      if (rows) this.isCreated = true;
    });
  }

  /** Calls back with the rows of the last step, or without any if the transaction has failed. */
  private execute(steps: BoundStatement[], done?: (rows?: Row[]) => void): void {
    const answer = this.last.then(() => {
      if (this.isSilent) throw new NoAnswer();
      return this.transact(steps);
    });
    answer.then(done, (error) => {
      if (!this.isSilent) {
        LOGGER.error(`The metadata store failed at ${steps.map(([name]) => name)}`, error);
      }
      this.isSilent ||= error instanceof NoAnswer;
      done?.();
    });
    this.last = answer.catch(() => {});
  }

  private transact(steps: BoundStatement[]): Promise<Row[]> {
    let rows: Row[] = [];
    const run = (transaction: SqlTransaction) => {
      for (const [name, ...values] of steps) {
        transaction.executeSql(statements[name], values, (_, result) => {
          rows = rowsOf(result);
        });
      }
    };
    return answerOf(
      (ok, fail) => this.database.transaction(run, fail, () => ok(rows)),
      answerLimit,
    );
  }
}
