/*
 * Checks over HTTP that favourites change for one container at a time, and that the apps of
 * desktop and touch users lead to places that exist. The second test compares the answers with the
 * accounts and texts that the server holds in memory.
 */
import { beforeEach, expect, onTestFinished, test } from 'vitest';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';

let server: SampleServer;
let send: ReturnType<typeof openClient>['send'];

beforeEach(async () => {
  server = await startSampleServer();
  onTestFinished(server.close);
  ({ send } = openClient(server, 'desk1'));
});

interface App {
  APP_ID: string;
  IS_FAV_APP: string;
  [field: string]: string;
}

const add = (...APP_LIST: object[]) =>
  send('ADD_APPS / ALL_APPS', { SELECTED_APPS: JSON.stringify({ APP_LIST }) });

/**
 * Reads the answer to an addition or a removal. It drops the usual apps, which are marked `N`, and
 * keeps the order of the favourites.
 */
const favouritesIn = (
  { APP_CONTAINER_METADATA }: { APP_CONTAINER_METADATA: Record<string, { CHILD_APPS: App[] }>[] },
  id: string,
) =>
  APP_CONTAINER_METADATA[0]?.[id]?.CHILD_APPS.filter(({ IS_FAV_APP }) => IS_FAV_APP === 'Y').map(
    ({ APP_ID }) => APP_ID,
  );

test('each container has favourites of its own, and only of the apps that there are', async () => {
  const ledger = { APP_ID: 'OPEN_LEDGER', APP_CONTAINER_ID: 'DESK_APPS_APP' };
  const added = await add(ledger);
  expect(favouritesIn(added, 'DESK_APPS_APP')).toEqual(['BOOK_PICKUP', 'OPEN_LEDGER']);
  expect(favouritesIn(added, 'APP_EXAMPLE_APP')).toEqual(['SHOW_STORES']);
  // `A9` is no app of the desktop and `W9` is no container, so each request breaks one of the two
  // conditions in `addApps`.
  expect(await add({ ...ledger, APP_ID: 'A9' })).toEqual({ STATUS: 'ERROR' });
  expect(await add({ ...ledger, APP_CONTAINER_ID: 'W9' })).toEqual({ STATUS: 'ERROR' });

  const left = await send('DELETE_APP / ALL_APPS', ledger);
  expect(favouritesIn(left, 'DESK_APPS_APP')).toEqual(['BOOK_PICKUP']);
  expect(await send('DELETE_APP / ALL_APPS', ledger)).toEqual({ STATUS: 'ERROR' });
});

test.each([
  ['desk1', 6],
  ['touch1', 6],
])('every app leads to a place that %s has', async (user, count) => {
  const { texts, accounts } = server.marketplace;
  const { workspaces = [], widgets, forms } = accounts.get(user) ?? {};
  const client = openClient(server, user);
  const { ALL_APPS }: { ALL_APPS: App[] } = await client.send('GET_APPS / ALL_APPS');
  // Without the count, an empty list would pass, because the loop would check nothing.
  expect(ALL_APPS).toHaveLength(count);
  for (const app of ALL_APPS) {
    const { APP_TYPE, APP_DISPLAY_NM_KEY = '', WORKSPACE_ID, LAYOUT_ID, WIDGET_ID = '' } = app;
    expect(texts.fulfilment?.[APP_DISPLAY_NM_KEY]).toBeTruthy();
    const workspace = workspaces.find((one) => one.WORKSPACE_ID === WORKSPACE_ID);
    const layout = workspace?.CHILD_LAYOUTS.find((one) => one.LAYOUT_ID === LAYOUT_ID);
    // An app that names a workspace or layout has to find it, and one that names none has to find
    // none. For `PAY_OLDEST_INVOICE` both sides are `[true, true]`, and for `SHOW_STORES` both are
    // `[false, false]`.
    expect([Boolean(workspace), Boolean(layout)]).toEqual([
      Boolean(WORKSPACE_ID),
      Boolean(LAYOUT_ID),
    ]);
    // A request model has no record of its own.
    const isKnown = widgets?.has(WIDGET_ID) || forms?.has(WIDGET_ID) || APP_TYPE === 'MODELER';
    if (WIDGET_ID) expect(isKnown).toBe(true);
  }
});
