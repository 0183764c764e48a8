/*
 * Checks over HTTP that what a user gets follows from their own row in the user table and from
 * their own changes. Before each test a new server starts with one more user, and with a widget,
 * an action and a route that tell whom they were called for. The tests sign users on through
 * `openClient` or the sign-on pages, and compare `desk` with `seller1`.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { widget } from './builders/widgets';
import { forSignedOn } from './core/sessions/signedOn';
import { json } from './core/transport/answer';
import { type SampleServer, startSampleServer } from './sampleServer';
import { openClient } from './testClient';
import { testUser } from './testUser';

/**
 * `testUser` replaces its default `details` as a whole, so this row must bring its own userId and
 * userType. The id differs from the name used to sign on.
 */
const desk = testUser('desk', {
  binding: 'desktop',
  workspaces: ['LISTS_WS', 'ORDERS_WS'],
  settings: { setApplicaionLayout: 'MENU' },
  details: { userDetails: { userId: 'U7', userType: 'admin' }, globals: { IMSEPERATION: 'Y' } },
});

let server: SampleServer;

beforeEach(async () => {
  // The tests also sign on as `seller1`, who is not in this list, so the list has to add to the
  // standard users and not replace them.
  server = await startSampleServer({
    users: [desk],
    widgets: (owner) => [
      widget('MINE', 'LIST', {
        view: { VIEW_DISPLAY_NM: owner.binding },
        records: (_, { user }) => [{ NAME: user.name }],
      }),
    ],
    actions: { 'WHO / OWN': (_, { user }) => ({ name: user.name }) },
    routes: { '/who': forSignedOn((_, { user }) => json(user.name)) },
  });
});
afterEach(() => server.close());

/**
 * Each call signs the user on again, so the script shows what a new session gets.
 */
const scriptOf = async (userName: string, module: string) =>
  (await openClient(server, userName).get(`/fulfilment/MetadataServlet?module=${module}`)).text();

test.each([
  ['seller1', 'phone'],
  ['desk', 'desktop'],
])('actions, routes, widgets and records get the user %s', async (name, binding) => {
  const { send, get } = openClient(server, name);
  expect(await send('WHO / OWN')).toEqual({ name });
  expect(await (await get('/who')).json()).toBe(name);
  const view = await send('INIT_HEADER_ACTION / VDF_CODE', { WIDGET_ID: 'MINE' });
  expect(view.response.value.VIEW_MD.VIEW_DISPLAY_NM).toBe(binding);
  const list = await send('INIT_DATA_ACTION / VDF_CODE', { WIDGET_ID: 'MINE' });
  expect(list.response.value.ALL_RECORDS).toEqual([{ NAME: name }]);
});

test('a sign-on code starts the session of the user who got it', async () => {
  const codeAddressOf = async (loginid: string) => {
    const body = new URLSearchParams({
      loginid,
      redirect_uri: `${server.url}/fulfilment/sdauth?a=1`,
    });
    const init = { method: 'POST', body, redirect: 'manual' } as const;
    return (await fetch(`${server.url}/VAVIZU/oauth/doLogin`, init)).headers.get('location') ?? '';
  };
  const address = await codeAddressOf('desk');
  // A second code goes out before the first is used. A server that remembered only the latest user
  // would answer `seller1` below.
  await codeAddressOf('seller1');
  const [Cookie = ''] = (await fetch(address, { method: 'POST' })).headers.getSetCookie();
  expect(await (await fetch(`${server.url}/who`, { headers: { Cookie } })).json()).toBe('desk');
  expect(await (await fetch(`${server.url}/who`)).json()).toEqual({ Status: 'Session invalid' });
});

test('details, settings and workspaces follow the row in the table', async () => {
  const { JSON_MAP } = await openClient(server, 'desk').send('APP_DETAILS / APPDETAILS_HYBRID');
  expect(JSON_MAP.userDetails).toEqual(desk.details.userDetails);
  // ESIGN_CONTRACT_ENABLED is not in the row of `desk`, so this also shows that a row's globals
  // leave the defaults in place.
  expect(JSON_MAP.globals).toMatchObject({ IMSEPERATION: 'Y', ESIGN_CONTRACT_ENABLED: 'Y' });
  const settings = await scriptOf('desk', 'PREFERENCES');
  expect(settings).toContain('s.setFramework("ext")');
  expect(settings).toContain('p.setApplicaionLayout("MENU")');
  // `initScript` writes each call on its own line and `.` stops at a line break, so the greedy
  // group ends at this call's last bracket. Without a match, `JSON.parse` throws on the empty text
  // and the test fails.
  const [, workspaces = ''] = /NodeStr\((.*)\);/.exec(await scriptOf('desk', 'INIT')) ?? [];
  // For arrays, `toMatchObject` also compares length and order, so an additional workspace would
  // fail here.
  expect(JSON.parse(workspaces).WORKSPACES).toMatchObject([
    { WORKSPACE_ID: 'LISTS_WS' },
    { WORKSPACE_ID: 'ORDERS_WS' },
  ]);
});

test("a user's own changes show in their next session, and to nobody else", async () => {
  const { send } = openClient(server, 'desk');
  const PREFERENCE = JSON.stringify({
    PREFERENCE_TYPE: ['LANGUAGE'],
    PREFERENCE_VALUES: ['hi_IN'],
  });
  await send('UPDATE_USER_PREF / USER_PREF_CODE', { PREFERENCE });
  const APP_LIST = [{ APP_ID: 'OPEN_REPORTS', APP_CONTAINER_ID: 'APP_EXAMPLE_APP' }];
  await send('ADD_APPS / ALL_APPS', { SELECTED_APPS: JSON.stringify({ APP_LIST }) });
  const CHILD_LAYOUTS = [{ CHILD_WIDGETS: { LEFT: [{ WIDGET_ID: 'MAP_EXAMPLE_APP' }] } }];
  const JSON_DATA = JSON.stringify({ WORKSPACE_DISPLAY_NM: 'My desk', CHILD_LAYOUTS });
  await send('ACTION_APPSTORE_SAVE / WSDF_CODE', { JSON_DATA });
  const list = { WIDGET_ID: 'LIST_LIST_APP' };
  await send('PREF_SAVE_ACTION / WIDGET_PREFERENCE', {
    ...list,
    VIEW_DISPLAY_NM: 'My view',
    JSON_DATA: '{}',
  });

  const changes = ['hi_IN', 'OPEN_REPORTS', 'My desk', 'My view'];
  async function changesSeenBy(name: string) {
    const view = await openClient(server, name).send('INIT_HEADER_ACTION / VDF_CODE', list);
    const texts = [
      await scriptOf(name, 'PREFERENCES'),
      await scriptOf(name, 'INIT'),
      JSON.stringify(view),
    ];
    // The filter keeps the order of `changes`, so the full list comes back only if each text was
    // found.
    return changes.filter((change) => texts.join().includes(change));
  }
  expect(await changesSeenBy('desk')).toEqual(changes);
  expect(await changesSeenBy('seller1')).toEqual([]);
});
