import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import type { SqlTransaction } from '../../container/container';
import { createFacade } from '../facade';

declare global {
  interface VqEnvStorage {
    websql: typeof websql;
    sqlite: typeof sqlite;
  }
}

type TransactionBody = (transaction: SqlTransaction) => void;

/** The caller owns the database, and also closes it. */
export interface Database {
  transaction(body: TransactionBody): void;
  close?(): void;
  /** The body of the latest statement's transaction. */
  sql?: TransactionBody;
}

interface DatabaseOperations<RequestParams> {
  openDatabase(parameters: RequestParams): Database | undefined;
  executeSql(
    database: Database | undefined,
    statement: string,
    values?: unknown[],
    success?: (transaction: SqlTransaction, rows: object) => void,
    error?: (transaction: SqlTransaction, error: unknown) => void,
  ): void;
}

/** The web view reads the members in this order, whatever their names. */
export interface WebDatabaseParameters {
  name: string;
  version: string;
  textDescription: string;
  size: number | string;
  created?: () => void;
}

export interface FileDatabaseParameters {
  name: string;
  location: string | number;
}

const createDatabaseFacade = <RequestParams>(transactionFeature: string) =>
  createFacade<DatabaseOperations<RequestParams>>('storage', {
    openDatabase: { feature: 'opening database' },
    executeSql: {
      feature: transactionFeature,
      pass(database, statement, values = [], success, error) {
        const run: TransactionBody = (transaction) =>
          transaction.executeSql(statement, values, success, error);
        if (!isEmpty(database)) database.sql = run;
        return [database];
      },
    },
  });

/** The web view's own SQL database. */
export const websql = createDatabaseFacade<WebDatabaseParameters>('websqltransaction');

/** Database files of the app. */
export const sqlite = createDatabaseFacade<FileDatabaseParameters>('sqlitetransaction');

Object.assign(vq.env.storage, { websql, sqlite });
