/*
 * Runs the app's SQL on sql.js behind the transaction interface of the phone's container.
 * Databases are kept by name until deleteAll, so opening a name again gives the same one. The
 * transactions of one opening are chained on a promise, and the statements of each are queued and
 * run without a pause between BEGIN and COMMIT.
 */
import initSqlJs from 'sql.js';
import type { SqlDatabase, SqlDatabaseOptions, SqlTransaction } from '#device/container/container';

type Work = () => void;

const { Database } = await initSqlJs({
  locateFile: (file) => new URL(`../node_modules/sql.js/dist/${file}`, import.meta.url).href,
});

/** The phone's embedded database, in memory. Transactions wait for one another, and a failed one is undone. */
export class SqlDatabases {
  /** A test replaces this function to make the device refuse certain statements. */
  refuses = (_statement: string, _values: unknown[]): boolean => false;

  private readonly files = new Map<string, InstanceType<typeof Database>>();

  /** Opens the data that the last start of the app has left. */
  open({ name }: SqlDatabaseOptions): SqlDatabase {
    const file = this.files.get(name) ?? new Database();
    this.files.set(name, file);
    let last = Promise.resolve();
    return {
      transaction: (body, fail, done) => {
        last = last.then(() => {
          file.run('BEGIN');
          try {
            this.execute(file, body);
            file.run('COMMIT');
          } catch (error) {
            file.run('ROLLBACK');
            fail?.(error);
            return;
          }
          done?.();
        });
      },
      close: () => file.close(),
    };
  }

  deleteAll(): void {
    this.files.clear();
  }

  private execute(
    file: InstanceType<typeof Database>,
    body: (transaction: SqlTransaction) => void,
  ): void {
    const steps: Work[] = [];
    const transaction: SqlTransaction = {
      executeSql: (statement, values, ok, fail) => {
        steps.push(() => {
          const rows: Record<string, unknown>[] = [];
          try {
            if (this.refuses(statement, values)) throw new Error('The device refuses the write');
            const prepared = file.prepare(statement, values as string[]);
            while (prepared.step()) rows.push(prepared.getAsObject());
            prepared.free();
          } catch (error) {
            // Without a handler the error leaves the loop and undoes the whole transaction. With
            // one it counts as handled, and the remaining statements still run and are committed.
            if (!fail) throw error;
            fail(transaction, error);
            return;
          }
          const item = (position: number) => rows[position] ?? {};
          ok?.(transaction, { rows: { length: rows.length, item } });
        });
      },
    };
    body(transaction);
    // The body only queues its statements. Their callbacks may queue more, so the loop goes on
    // until none is left, and only then does the transaction commit.
    for (let step = steps.shift(); step; step = steps.shift()) step();
  }
}
