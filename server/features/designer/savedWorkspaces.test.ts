/*
 * Tests the store of workspaces through its three actions, as the user desk1. Each test gets a
 * server of its own, and the helpers save, remove and open send the requests to it. The tests
 * follow a workspace through saving, removal and change, then the refusals, and last the catalogue
 * of widgets.
 */
import { beforeEach, expect, onTestFinished, test } from 'vitest';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';

let server: SampleServer;
let send: ReturnType<typeof openClient>['send'];

// The helpers read send when they are called, so they reach the server of the running test. Names
// and ids saved in one test can't disturb the next.
beforeEach(async () => {
  server = await startSampleServer({ untidy: [] });
  onTestFinished(server.close);
  ({ send } = openClient(server, 'desk1'));
});

/**
 * The empty CENTER column adds no slot, so this layout comes back as three widgets: one at LEFT
 * and two at RIGHT, in the order sent.
 */
const charts = {
  LAYOUT_CATAGORY: 'TWO-COLUMN',
  PROPORTION: '60,40',
  CHILD_WIDGETS: {
    LEFT: [{ WIDGET_ID: 'SALES_BY_CITY_APP' }],
    CENTER: [],
    RIGHT: [{ WIDGET_ID: 'ORG_EXAMPLE_APP' }, { WIDGET_ID: 'DESK_TODO_APP' }],
  },
};

/**
 * The fields in more come last, so they can replace CHILD_LAYOUTS as well as add a WORKSPACE_ID.
 */
const save = (WORKSPACE_DISPLAY_NM: string, more = {}) =>
  send('ACTION_APPSTORE_SAVE / WSDF_CODE', {
    JSON_DATA: JSON.stringify({ WORKSPACE_DISPLAY_NM, CHILD_LAYOUTS: [charts], ...more }),
  });
const remove = (WORKSPACE_ID: string) =>
  send('ACTION_APPSTORE_DELETE / WSDF_CODE', { WORKSPACE_ID });
const open = (fields = {}) => send('ACTION_APPSTORE_INIT_ACTION / WSDF_CODE', fields);

test('a user changes a workspace, and gets a new id after a removal', async () => {
  const { WORKSPACE_ID, WORKSPACE } = await save('First');
  expect(WORKSPACE).toMatchObject({
    SYSTEM_WORKSPACE_IND: 'N',
    WORKSPACE_DISPLAY_NM: 'First',
    BUNDLE_KEY: '',
  });
  await save('Second');
  await remove(WORKSPACE_ID);
  const { WORKSPACE_ID: third } = await save('Third');
  // If Third had received the id of First, this would find a workspace.
  expect((await open({ WORKSPACE_ID })).SELECTED_WORKSPACE).toBeUndefined();

  // With an id, the save replaces the record in its place and skips the search for equal names. It
  // sends no VERSION, and still has to succeed.
  expect(await save('Renamed', { WORKSPACE_ID: third })).toMatchObject({ REPLY_TYPE: 'SUCCESS' });
  const { SELECTED_WORKSPACE, WIDGET_META_DATA } = await open({ WORKSPACE_ID: third });
  expect(SELECTED_WORKSPACE).toMatchObject({
    WORKSPACE_DISPLAY_NM: 'Renamed',
    LAYOUTS: [
      {
        LAYOUT_CATAGORY: 'TWO-COLUMN',
        PROPORTION: '60,40',
        WIDGETS: [
          { WIDGET_ID: 'SALES_BY_CITY_APP', BLOCK_POSITION: 'LEFT' },
          { WIDGET_ID: 'ORG_EXAMPLE_APP', BLOCK_POSITION: 'RIGHT' },
          { WIDGET_ID: 'DESK_TODO_APP', BLOCK_POSITION: 'RIGHT' },
        ],
      },
    ],
  });
  // The store doesn't offer this one, but has to show it in its layout.
  expect(WIDGET_META_DATA.DESK_TODO_APP).toMatchObject({ WGT_DISPLAY_NM: 'To do' });
});

test('the store refuses what would leave the user without a name, a widget or a workspace', async () => {
  const invalid = { response: { VALIDATION_ERROR: [expect.any(String)] } };
  // The name is trimmed before the check, so a single space counts as none.
  expect(await save(' ')).toMatchObject(invalid);
  expect(await save('Empty', { CHILD_LAYOUTS: [] })).toMatchObject(invalid);

  const refusal = { success: 'false', REPLY_TYPE: 'ERROR', ERR_MESS: expect.any(String) };
  expect(await save('my desk')).toMatchObject(refusal);
  await save('Mine');
  // Names are compared without outer spaces and letter case: both this one and the saved one
  // become "mine".
  expect(await save('mine ')).toMatchObject(refusal);
  // An id that the user doesn't have is refused, and no new workspace is made under it.
  expect(await save('Lost', { WORKSPACE_ID: 'USER_WS_99' })).toMatchObject(refusal);
  expect(await remove('DESK_WS')).toMatchObject(refusal);
  expect(await remove('')).toMatchObject(refusal);
});

test('the store of a desk has a name, a number and a description for each widget', async () => {
  const { PRODUCT_CATEGORY_WIDGETS_MAP, WIDGET_META_DATA, LAYOUTS } = await open();
  const { texts } = server.marketplace;
  const ids = PRODUCT_CATEGORY_WIDGETS_MAP.flatMap(({ WIDGETS }: { WIDGETS: string[] }) => WIDGETS);
  // The three desk categories hold 4, 4 and 2 ids. An id that the user has no widget for is
  // filtered out, so ten also shows that none is missing.
  expect(ids).toHaveLength(10);
  expect(LAYOUTS).toHaveLength(3);
  const offered = ids.map((id: string) => WIDGET_META_DATA[id]);
  // A widget listed in two categories would have one number for both, and the set would be smaller
  // than ten.
  expect(new Set(offered.map((one: Record<string, string>) => one.WGT_INDEX)).size).toBe(10);
  for (const { WIDGET_ID, WGT_DISPLAY_NM, BUNDLE_KEY } of offered) {
    expect(WGT_DISPLAY_NM).not.toMatch(/^LBL_/);
    expect(texts[BUNDLE_KEY]?.[`${WIDGET_ID}_DESC`]).toBeTruthy();
  }
});
