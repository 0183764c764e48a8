/*
 * Tests the websql and sqlite facades together with their handlers. A fake database records what
 * reaches its transaction, so a statement can be followed from the facade's arguments to
 * executeSql. Spies and stubbed globals are undone after each test, while container.sqlite is set
 * by the tests that depend on it.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { container, type SqlTransaction } from '../../container/container';
import { HybridSqliteHandler, HybridWebsqlHandler } from './databaseHandlers';
import { sqlite, websql } from './databases';

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

function createDatabase() {
  const executeSql = vi.fn<SqlTransaction['executeSql']>();
  // The fake runs the body at once, so the statement is recorded without any waiting.
  const transaction = vi.fn((body: (transaction: SqlTransaction) => void) => body({ executeSql }));
  return { executeSql, database: { transaction, close: vi.fn() } };
}

test('each statement runs in a transaction of its own, on either kind of database', () => {
  const { executeSql, database } = createDatabase();
  container.sqlite = { open: vi.fn(() => database) };
  sqlite.setHandler(new HybridSqliteHandler());
  websql.setHandler(new HybridWebsqlHandler());
  const opened = sqlite.openDatabase({ name: 'demo.db', location: 'default' });
  expect(container.sqlite.open).toHaveBeenCalledWith({ name: 'demo.db', location: 'default' });
  const [done, failed] = [vi.fn(), vi.fn()];
  // The quote in the value must arrive unchanged and apart from the text of the statement.
  sqlite.executeSql(opened, 'INSERT INTO T VALUES (?)', ["'; DROP"], done, failed);
  // This uses the same database object, whose stored sql is replaced by the new statement. The
  // values left out become an empty array.
  websql.executeSql(opened, 'SELECT 1');
  expect(database.transaction).toHaveBeenCalledTimes(2);
  expect(executeSql.mock.calls).toEqual([
    ['INSERT INTO T VALUES (?)', ["'; DROP"], done, failed],
    ['SELECT 1', [], undefined, undefined],
  ]);
});

test('the web view takes the parameters by position', () => {
  const open = vi.fn();
  vi.stubGlobal('openDatabase', open);
  websql.setHandler(new HybridWebsqlHandler());
  const parameters = { name: 'varnel.db', version: '1.0', textDescription: 'demo', size: 1024 };
  websql.openDatabase(parameters);
  expect(open.mock.calls).toEqual([['varnel.db', '1.0', 'demo', 1024]]);
});

test('without a database there is a log line in its place, but none for a missing plugin', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  container.sqlite = undefined;
  sqlite.setHandler(new HybridSqliteHandler());
  websql.setHandler(new HybridWebsqlHandler());
  const file = sqlite.openDatabase({ name: 'demo.db', location: 'default' });
  // The sqlite handler returns undefined for a missing plugin without logging, unlike the websql
  // handler below.
  expect(error).not.toHaveBeenCalled();
  const web = websql.openDatabase({ name: '', version: '', textDescription: '', size: 0 });
  expect([file, web]).toEqual([undefined, undefined]);
  sqlite.executeSql(file, 'SELECT 1');
  websql.executeSql(web, 'SELECT 1');
  // Only the text before the first ' : ' of each line is compared.
  expect(error.mock.calls.map(([line]) => String(line).split(' : ')[0])).toEqual([
    'opendatabase skipped',
    'execute sql  skipped',
    'db transaction execute sql skipped',
  ]);
});
