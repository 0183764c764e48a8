/*
 * Exercises saved views from end to end: the tests send the requests of a client to a sample
 * server and read the views back. `saveState` sends a grid as it is on the screen, and
 * `savePreferences` sends the fields of the window for preferences. `viewOf` and `opened` then
 * show what a view or the whole widget looks like afterwards. Since the tests change the user's
 * views, a new server starts before each one and closes after it.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { column, container } from '../../../builders/widgets';
import { type SampleServer, startSampleServer } from '../../../sampleServer';
import { openClient } from '../../../testClient';
import { parcelList } from '../../gallery/parcels';

/**
 * Most requests spread these fields first and add a `VIEW_ID` where they mean a certain view.
 */
const list = { WIDGET_ID: 'L1', SYSTEM_VIEW_ID: 'V1' };

/** The window for preferences names columns by the keys of their labels. */
const columns = [
  column('NO', 'string', { FLD_COLUMN_DISPLAY_NAME_KEY: 'NUMBER' }),
  column('CITY', 'string', { FLD_GROUPABLE_IND: 'Y' }),
  column('AMT', 'float', { FLD_SORT_POSITION: '1', FLD_SORT_ORDER: 'DESC' }),
  column('DUE', 'date', { FLD_VISIBLE_IND: 'N' }),
];

/**
 * The id "-1" means all accounts, so it matches records of both other groups.
 */
const accountGroups = ['-1', 'G1', 'G2'].map((id) => ({ ACC_GR_ID: id, ACC_GR_NAME: id }));

let server: SampleServer;
let send: ReturnType<typeof openClient>['send'];

/**
 * The two records differ in their group of accounts, so a view limited to `G1` shows just one of
 * them.
 */
const parcels = parcelList('L1', 'PAGING', {
  view: { VIEW_ID: 'V1', VIEW_DISPLAY_NM: 'LBL_L1', FLD_COLUMN_LIST: columns },
  accountGroups,
  records: [
    { NO: 'N-1', ACC_GR_ID: 'G1' },
    { NO: 'N-2', ACC_GR_ID: 'G2' },
  ],
});

beforeEach(async () => {
  // The text for `LBL_L1` gives the system view the name "Parcels", against which new names are
  // checked. The container holds the same list, to test its header as a child.
  server = await startSampleServer({
    untidy: [],
    texts: { fulfilment: { LBL_L1: 'Parcels' } },
    widgets: [parcels, container('BOX', 'INDEXED', [parcels])],
  });
  send = openClient(server).send;
});
afterEach(() => server.close());

const columnState = (id: string, _position: number, _hidden = 'N') => ({
  _id: id,
  _dataindex: id,
  _position,
  _hidden,
});

/**
 * Differs from the system view in each part: the columns have another order, `NO` is hidden, and
 * the sort moves from `AMT` to `CITY`. The second filter has its period in a separate field and an
 * empty text, as phones send it.
 */
const state = {
  _sortInfo: { field: 'CITY', direction: 'ASC', position: 1 },
  _colProperties: [
    columnState('DUE', 1),
    columnState('AMT', 2),
    columnState('NO', 3, 'Y'),
    columnState('CITY', 4),
  ],
  _colFilters: [
    { _field: 'AMT', _constraint: 'L', _value_txt: '500' },
    { _field: 'DUE', _constraint: 'LAST_N_DAY', _value_txt: '', _value_period: '7' },
  ],
};

/**
 * The fields come last, so a test can add a name or the `VIEW_ID` of a view to update. Without an
 * id, a new view is made.
 */
const saveState = (fields: object, content: object = state) =>
  send('PREF_SAVE_ACTION / WIDGET_PREFERENCE', {
    ...list,
    JSON_DATA: JSON.stringify(content),
    ...fields,
  });

/** The fields of the window. Each test changes some of them. */
const settings = {
  VIEW_NAME: 'Mine',
  MULTI_SELECT: 'AMT,NUMBER',
  COLUMNS_GROUP: 'NUMBER,AMT,DUE',
  GROUP_BY: 'CITY',
  ACCOUNT_GRP: 'G1',
  FILTER1_COMBO_PREF_FILTER: 'NUMBER',
  CONSTRAINT1_COM_PREF_FILTER: 'startsWith',
  FILTER_TEXT1_PREF_FILTER: 'N',
  FILTER2_COMBO_PREF_FILTER: ' ',
  SORT_FLD_PREF: ' ',
  SORT_DIREC_PREF: ' ',
  IS_DEFAULT_VIEW: 'N',
};

/**
 * Even a new view needs a `VIEW_ID` here, because it names the view that the window has started
 * with. The action decides whether that view is changed or a new one is made.
 */
const savePreferences = (VIEW_ID: string, changes = {}, action = 'PREF_SAVE_NEW_ACTION') =>
  send(`${action} / VDF_CODE`, {
    ...list,
    VIEW_ID,
    JSON_DATA: JSON.stringify({ ...settings, ...changes }),
  });

const viewOf = async (VIEW_ID: string) =>
  (await send('INIT_VIEW / VDF_CODE', { ...list, VIEW_ID })).response.value.VIEW_MD;

const opened = async () => (await send('INIT_HEADER_ACTION / VDF_CODE', list)).response.value;

interface Column {
  FLD_COLUMN_ID: string;
  FLD_VISIBLE_IND: string;
}

/**
 * Writes the columns in their order, with hidden ones in parentheses: a hidden `NO` becomes
 * "(NO)".
 */
const shown = ({ FLD_COLUMN_LIST }: { FLD_COLUMN_LIST: Column[] }) =>
  FLD_COLUMN_LIST.map(({ FLD_COLUMN_ID: id, FLD_VISIBLE_IND }) =>
    FLD_VISIBLE_IND === 'Y' ? id : `(${id})`,
  );

test('a grid that is saved as it stands comes back so', async () => {
  const answer = await saveState({ VIEW_DISPLAY_NM: 'Mine' });
  expect(answer).toMatchObject({
    success: true,
    SUBMIT_SUCCESS: 'Y',
    SAVE_VIEW_FLAG: 'SUCCESS',
    VIEW_DISPLAY_NM: 'Mine',
    DEFAULT_VIEW: 'N',
    OD_USER_NO: 'seller1',
    OD_GCIF: 'ORG-1',
    ...list,
  });
  const view = await viewOf(answer.VIEW_ID);
  expect(view).toMatchObject({
    VIEW_DISPLAY_NM: 'Mine',
    DEFAULT_VIEW_IND: 'N',
    SYSTEM_VIEW_ID: 'V1',
  });
  expect(shown(view)).toEqual(['DUE', 'AMT', '(NO)', 'CITY']);
  // `AMT` was sorted in the system view. Its position must be emptied, or the view would name two
  // sorted columns.
  expect(view.FLD_COLUMN_LIST).toMatchObject([
    { FLD_SORT_POSITION: '' },
    { FLD_SORT_POSITION: '' },
    { FLD_SORT_POSITION: '' },
    { FLD_SORT_POSITION: '1', FLD_SORT_ORDER: 'ASC' },
  ]);
  // The period "7" takes the place of the empty text and is also kept by itself. Missing dates
  // become empty texts, so there are three values in each filter.
  expect(view.FILTERS).toEqual([
    { FLD_COLUMN_ID: 'AMT', FLD_FILTER_TYPE: 'L', FLD_FILTER_VALUES: ['500', '', ''] },
    {
      FLD_COLUMN_ID: 'DUE',
      FLD_FILTER_TYPE: 'LAST_N_DAY',
      FLD_FILTER_VALUES: ['7', '', ''],
      _VALUE_PERIOD: '7',
    },
  ]);
});

test('what the window for preferences saves comes back in the same form', async () => {
  const answer = await savePreferences('V1');
  expect(answer).toMatchObject({
    SUCCESS: 'Y',
    PREF_ACTION: 'PREF_SAVE_NEW_ACTION',
    VIEW_DISPLAY_NM: 'Mine',
    WIDGET_ID: 'L1',
    RENDER_FLG: 'Y',
  });
  const view = await viewOf(answer.VIEW_ID);
  // Only listed columns move, and they share the places they had: `AMT` and `NO` swap the first
  // and third, while `CITY` and `DUE` stay. `CITY` is hidden because its box isn't checked.
  expect(shown(view)).toEqual(['AMT', '(CITY)', 'NO', 'DUE']);
  // The blank sort field is trimmed to an empty text that matches no column, so `AMT` loses its
  // sort.
  expect(view.FLD_COLUMN_LIST).toMatchObject([
    { FLD_SORT_POSITION: '', FLD_GROUPED_IND: 'N' },
    { FLD_GROUPED_IND: 'Y', FLD_POS_IN_GROUP: '1' },
    {},
    {},
  ]);
  // The groups of accounts become a filter in front of the others. The key `NUMBER` is translated
  // to the id `NO`, and the blank second row gives no filter.
  expect(view.FILTERS).toEqual([
    { FLD_COLUMN_ID: 'ACC_GR_ID', FLD_FILTER_TYPE: 'in', FLD_FILTER_VALUES: ['G1'] },
    { FLD_COLUMN_ID: 'NO', FLD_FILTER_TYPE: 'startsWith', FLD_FILTER_VALUES: ['N', '', ''] },
  ]);
  const records = { ...list, VIEW_ID: answer.VIEW_ID };
  const { ALL_RECORDS } = (await send('INIT_DATA_ACTION / VDF_CODE', records)).response.value;
  expect(ALL_RECORDS).toMatchObject([{ NO: 'N-1' }]);
});

test('either way changes what the other has saved, and loses nothing of it', async () => {
  const { VIEW_ID } = await savePreferences('V1');
  const { _colProperties } = state;
  // This state has only columns, so the name, the filters and the groups of accounts must stay.
  expect(await saveState({ VIEW_ID }, { _colProperties })).toMatchObject({
    UPDATE_VIEW_FLAG: 'SUCCESS',
    VIEW_DISPLAY_NM: 'Mine',
    VIEW_ID,
  });
  let view = await viewOf(VIEW_ID);
  expect(shown(view)).toEqual(['DUE', 'AMT', '(NO)', 'CITY']);
  expect(view.FILTERS).toHaveLength(2);

  const third = { _field: 'NO', _constraint: 'contains', _value_txt: '7' };
  await saveState({ VIEW_ID }, { _colFilters: [...state._colFilters, third] });
  // The window has rows for two filters. Its settings replace the first two of the three saved
  // ones, with the second row blank, and the third is carried over.
  await savePreferences(VIEW_ID, { MULTI_SELECT: '' }, 'PREF_SAVE_ACTION');
  view = await viewOf(VIEW_ID);
  // With no columns listed, the order from the screen stays, while the checked boxes show `NO`
  // again and hide `CITY`.
  expect(shown(view)).toEqual(['DUE', 'AMT', 'NO', '(CITY)']);
  expect(
    view.FILTERS.map(({ FLD_FILTER_TYPE }: Record<string, string>) => FLD_FILTER_TYPE),
  ).toEqual(['in', 'startsWith', 'contains']);
});

test('the widget opens with the one view that is its default', async () => {
  const first = await savePreferences('V1', { IS_DEFAULT_VIEW: 'Y' });
  // Making a second view the default must take this from the first, as the list of views shows
  // below.
  const second = await savePreferences('V1', { VIEW_NAME: 'Other', IS_DEFAULT_VIEW: 'Y' });
  const { VIEW_MD, VIEWS_LIST, ACC_GROUP_LIST } = await opened();
  expect(VIEW_MD).toMatchObject({ VIEW_ID: second.VIEW_ID, DEFAULT_VIEW_IND: 'Y' });
  expect(VIEWS_LIST).toMatchObject([
    { VIEW_ID: 'V1', DEFAULT_VIEW_IND: 'N', OD_USER_NO: '-1', OD_GCIF: '-1' },
    { VIEW_ID: first.VIEW_ID, DEFAULT_VIEW_IND: 'N', CUSTOMIZE_IND: 'Y' },
    { VIEW_ID: second.VIEW_ID, DEFAULT_VIEW_IND: 'Y', CUSTOMIZE_IND: 'Y' },
  ]);
  expect(ACC_GROUP_LIST).toEqual(accountGroups);
  const box = await send('INIT_MULTI_HEADER_ACTION / VDF_CODE', { WIDGET_ID: 'BOX' });
  expect(box.response.value.CHILD_WIDGETS[0].VIEWS_LIST).toMatchObject([
    { VIEW_ID: 'V1', DEFAULT_VIEW_IND: 'N' },
    { VIEW_ID: first.VIEW_ID },
    { VIEW_ID: second.VIEW_ID, DEFAULT_VIEW_IND: 'Y' },
  ]);

  const remove = { ...list, VIEW_ID: second.VIEW_ID };
  expect(await send('PREF_DELETE_ACTION / VDF_CODE', remove)).toMatchObject({
    SUCCESS: 'Y',
    PREF_ACTION: 'PREF_DELETE_ACTION',
    VIEW_DISPLAY_NM: 'Other',
  });
  // With the default view removed, the system view takes its place again.
  expect((await opened()).VIEW_MD).toMatchObject({ VIEW_ID: 'V1', DEFAULT_VIEW_IND: 'Y' });
});

test('a name that another view has, and a change of the system view, are refused with a reason', async () => {
  // `$&` has a special meaning in the replacement string of `replace`, so this name shows that it
  // reaches the message unchanged.
  const { VIEW_ID } = await saveState({ VIEW_DISPLAY_NM: '$& <b>' });
  const taken = (name: string) => ({
    SUBMIT_SUCCESS: 'N',
    ERR_CODE: 'ERR_VIEW_NM_NT_UNIQUE',
    ERR_MESS: `There is a view named ${name} already.`,
  });
  expect(await saveState({ VIEW_DISPLAY_NM: '$& <B>' })).toMatchObject(taken('$& <B>'));
  // The system view is stored under the key `LBL_L1`, so this is refused only if its text
  // "Parcels" is compared, without regard to case.
  expect(await savePreferences('V1', { VIEW_NAME: 'PARCELS' })).toMatchObject(taken('PARCELS'));
  const same = { VIEW_NAME: '$& <b>' };
  // A view doesn't conflict with its own name.
  expect(await savePreferences(VIEW_ID, same, 'PREF_SAVE_ACTION')).toMatchObject({ SUCCESS: 'Y' });

  const system = { ...list, VIEW_ID: 'V1' };
  const refused = { SUBMIT_SUCCESS: 'N', ERR_MESS: expect.stringContaining('standard view') };
  const attempts = [
    await saveState(system),
    await savePreferences('V1', {}, 'PREF_SAVE_ACTION'),
    await send('PREF_DELETE_ACTION / WIDGET_PREFERENCE', system),
    await send('PREF_DELETE_ACTION / VDF_CODE', system),
  ];
  for (const answer of attempts) {
    expect(answer).toMatchObject(refused);
    // A refusal must carry neither member, since both belong to the answer of a successful change.
    expect(answer).not.toHaveProperty('success');
    expect(answer).not.toHaveProperty('VIEW_ID');
  }
  // These are the system view and the one saved at the start, so none of the refused attempts has
  // added or removed a view.
  expect((await opened()).VIEWS_LIST).toHaveLength(2);
});

test('a change of a view that is removed in another window is refused without the id of the view', async () => {
  const { VIEW_ID } = await savePreferences('V1');
  const removed = { ...list, VIEW_ID };
  await send('PREF_DELETE_ACTION / WIDGET_PREFERENCE', removed);
  // The answers are turned into text so that the search covers all their members, wherever the
  // message or the id might stand.
  const refusals = [
    await saveState(removed),
    await savePreferences(VIEW_ID, {}, 'PREF_SAVE_ACTION'),
    await send('PREF_DELETE_ACTION / WIDGET_PREFERENCE', removed),
  ].map((answer) => JSON.stringify(answer));
  for (const refusal of refusals) expect(refusal).toContain('This view is no longer there.');
  expect(refusals.join()).not.toContain(VIEW_ID);
});
