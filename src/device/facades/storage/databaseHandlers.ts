/*
 * Opens databases and runs statements for the two database facades, one handler using the web
 * view's openDatabase and the other container.sqlite. A statement does not arrive as an argument:
 * the facade puts it on the database as sql, and both handlers start a transaction with it through
 * runStatement.
 */
import { isEmpty } from '#core/values/kinds';
import { ownGlobal } from '#core/values/ownGlobal';
import { container } from '../../container/container';
import { DeviceHandler, logMissingPlugin } from '../deviceHandler';
import type { Database, FileDatabaseParameters, WebDatabaseParameters } from './databases';

declare global {
  /** Only older web views have this. */
  var openDatabase: ((...parameters: unknown[]) => Database) | undefined;
}

/**
 * The facade stores the statement on the database. If it is missing or wrong, that is only logged.
 */
function runStatement(database: Database | undefined, whatIsSkipped: string): void {
  if (isEmpty(database) || !database.sql) logMissingPlugin(whatIsSkipped);
  else database.transaction(database.sql);
}

export class HybridWebsqlHandler extends DeviceHandler {
  openDatabase(parameters: WebDatabaseParameters): Database | undefined {
    const open = ownGlobal('openDatabase');
    // The members become positional arguments, so { name: 'a', version: '1', textDescription: 'b',
    // size: 5 } leads to open('a', '1', 'b', 5). Whatever follows the fifth member is dropped.
    if (open) return open(...Object.values(parameters).slice(0, 5));
    logMissingPlugin('opendatabase skipped');
  }

  executeSql(database?: Database): void {
    runStatement(database, 'db transaction execute sql skipped');
  }
}

export class HybridSqliteHandler extends DeviceHandler {
  openDatabase(parameters: FileDatabaseParameters): Database | undefined {
    return container.sqlite?.open(parameters);
  }

  closeDatabase(database?: Database): void {
    // A database need not have a close method, and one without it is left as it is.
    if (!isEmpty(database)) database.close?.();
  }

  executeSql(database?: Database): void {
    runStatement(database, 'execute sql  skipped');
  }
}
