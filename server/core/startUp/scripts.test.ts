/*
 * Starts one sample server with extra modules, settings and texts, fetches its start-up scripts,
 * and runs them in a separate context where proxies stand in for the app's globals. The proxies
 * turn a script into a list of named calls, which the tests compare with what the server was
 * given. The sync test then holds the same values against the metadata of a first and a second
 * sync. Server and client are shared by the tests.
 */
import { readdirSync } from 'node:fs';
import { basename } from 'node:path';
import { runInNewContext } from 'node:vm';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';
import { users } from '../../users';

let server: SampleServer;
let client: ReturnType<typeof openClient>;

beforeAll(async () => {
  server = await startSampleServer({
    untidy: [],
    modules: { OWN_MODULE: 'globalThis.loaded = "</script>";' },
    settings: { setDevice: 'D', setNewSetting: 1 },
    texts: { framework: { LOADING: 'Wait' }, extra: { MARKUP: '</script>' } },
  });
  client = openClient(server);
});
afterAll(() => server.close());

const scriptOf = async (module: string) =>
  (await client.get(`/fulfilment/MetadataServlet?module=${module}`)).text();

/** Returns an object that accepts every call at any depth, and records it under its full name. */
const recorder = (calls: [string, ...unknown[]][], name = ''): object =>
  new Proxy(() => {}, {
    // The outermost recorder has no name, so `vq.workspace.metadata.setDevice` is recorded without
    // "vq.".
    get: (_, member) => recorder(calls, name ? `${name}.${String(member)}` : String(member)),
    apply: (_, __, values) => {
      // Values built inside the script have the prototypes of its own context. The copy through
      // JSON gives them those of the test, so that they compare as equal.
      calls.push([name, ...JSON.parse(JSON.stringify(values))]);
      // In `VRB.addBundle(VRB.getFWBundleKey(), …)` the inner call thus gives the string
      // "getFWBundleKey", which arrives as the key of the bundle.
      return name;
    },
  });

async function callsOf(module: string): Promise<[string, ...unknown[]][]> {
  const calls: [string, ...unknown[]][] = [];
  runInNewContext(await scriptOf(module), { vq: recorder(calls), VRB: recorder(calls) });
  return calls;
}

test('PREFERENCES fills both holders', async () => {
  // This drops the order of the calls and keeps just the first argument of each.
  const calls = Object.fromEntries(await callsOf('PREFERENCES'));
  // No standard setting is called `setNewSetting`, so the script itself asks `'setNewSetting' in
  // s`. The proxy has no trap for `in`, its target lacks the name, and the call goes to the
  // preferences.
  expect(calls).toMatchObject({
    'systempreferences.setFramework': 'jqtbs',
    'systempreferences.setDevice': 'D',
    'systempreferences.setHybrid': 'true',
    'preferences.setNewSetting': 1,
    'preferences.setApplicaionLayout': 'ZAV',
    'preferences.setDateFormatJson': { datePositionOne: 'dd' },
  });
  expect(calls['systempreferences.setCSRFUniqueId']).toMatch(/^[\w-]{36}$/);
  const others = await (await openClient(server).get('/MetadataServlet?module=PREFERENCES')).text();
  expect(others).not.toContain(calls['systempreferences.setCSRFUniqueId']);
});

test('INIT names the device first and has every module', async () => {
  const calls = await callsOf('INIT');
  expect(calls[0]).toEqual(['workspace.metadata.setDevice', 'D']);
  expect(calls[1]).toMatchObject([
    'workspace.metadata.setApplicationNodeStr',
    {
      WORKSPACES: users[0].workspaces.map((id) => ({
        WORKSPACE_ID: id,
      })),
    },
  ]);
  // The root address lies in the same object as the modules, so it must come out before the keys
  // are compared.
  const { URL_CONTEXT_ROOT, ...modules } = Object.fromEntries(calls)[
    'metadata.jsfilesLoader.setJsFilesLoaderMetadata'
  ] as Record<string, unknown>;
  expect(URL_CONTEXT_ROOT).toBe(`${server.url}/fulfilment/`);
  // These paths are relative, so the tests must run from the project's root.
  const ids = readdirSync('src/modules').map((file) => file.replace(/\.ts$/, ''));
  const ofFeatures = readdirSync('server/features', { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.js'))
    .map((file) => basename(file, '.js'));
  // The list covers the workspaces of all users, not just those of the client's user.
  const ofWorkspaces = users.flatMap(({ workspaces }) => workspaces.map((id) => `WSPACE_${id}`));
  expect(new Set(Object.keys(modules))).toEqual(
    new Set([...ids, ...ofFeatures, ...ofWorkspaces, 'OWN_MODULE', 'pluginAdapterListener']),
  );
  expect(modules.OWN_MODULE).toEqual({
    URL: 'module/OWN_MODULE.js',
    DPNDS: [],
    preserveOrder: 'Y',
  });
  const own = await client.get('/fulfilment/module/OWN_MODULE.js');
  expect(await own.text()).toBe('globalThis.loaded = "</script>";');
});

test('JSRBL registers the bundles', async () => {
  const script = await scriptOf('JSRBL');
  // The script holds "<" as an escape, and running it restores the character, so `MARKUP` is
  // expected unescaped below.
  expect(script).not.toContain('<');
  // The call of `getFWBundleKey` is recorded as well, ahead of the `addBundle` that uses its
  // result.
  const calls = (await callsOf('JSRBL')).filter(([name]) => name === 'addBundle');
  expect(Object.fromEntries(calls.map(([, key, texts]) => [key, texts]))).toMatchObject({
    getFWBundleKey: { LOADING: 'Wait', OF: 'of' },
    fulfilment: { ORDERS_WS: 'Orders' },
    common: {},
    extra: { MARKUP: '</script>' },
  });
});

test('the sync sends what the scripts gave, later only what may have changed', async () => {
  const sync = async (SYNC_TIME: string) =>
    (await client.send('SYNC_METADATA / METADATA_SYNC', { SYNC_TIME, SYNC_LIST: '[]' })).response
      .value;
  const { METADATA, SYNC_TIME } = await sync('');
  expect(SYNC_TIME).toMatch(/^\d\d\/\d\d\/\d{4} \d\d:\d\d:\d\d$/);
  // The order counts, because the checks below pick entries by position: 4 is JSLOADER, 5 is
  // WORKSPACES and 12 is JSRBL. APP_ follows TARVO because the sync takes it out of the holders
  // and appends it.
  expect(METADATA.map(({ type }: { type: string }) => type)).toEqual([
    ...['FORM_CONTAINER', 'FORM', 'WIDGET', 'MULTI_WIDGET', 'JSLOADER'],
    ...['WORKSPACES', 'MENU', 'ENTITLEMENT', 'GLOBAL_CURRENCY', 'TARVO', 'APP_', 'PREFERENCES'],
    ...['JSRBL', 'DYNAMIC_WIDGET_MD'],
  ]);
  expect(METADATA[12].data).toEqual([{ id: 'JSRBL', value: await scriptOf('JSRBL') }]);
  const given = Object.fromEntries(await callsOf('INIT'));
  expect(METADATA[4].data[0].value).toEqual(
    given['metadata.jsfilesLoader.setJsFilesLoaderMetadata'],
  );
  expect(METADATA[5].data[0].value).toEqual(given['workspace.metadata.setApplicationNodeStr']);
  expect((await sync(SYNC_TIME)).METADATA).toEqual([
    { type: 'GLOBAL_CURRENCY', data: [{ id: 'GLOBAL_CURRENCY', value: { INR: '2', KWD: '3' } }] },
  ]);
});
