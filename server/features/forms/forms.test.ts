/*
 * Starts one sample server with a few forms that name each other and a widget with date ranges,
 * then sends the form actions to it through a client. Keys such as f1, a3, r7 and r8 in the
 * expected answers are the short keys that the server writes in place of the long ones. The tests
 * only read, so they can share the server.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { form, group, item, itemsOf, options, rows, subForm, table } from '../../builders/forms';
import { widget } from '../../builders/widgets';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';

/**
 * The option's text comes from the request, which proves that options are worked out for each
 * request: SYSTEM "Kilo" must come back as the text of U.
 */
const line = form('LINE', [item('UNIT', 'COMBO')], {
  dataDriven: { UNIT: ({ SYSTEM = '' }) => options({ U: SYSTEM }) },
});
/**
 * This closes a circle, as QUOTE holds NOTE and NOTE names QUOTE. The empty form only lends its
 * id, and the server looks up the real one. The search for sub-forms must still end.
 */
const note = form('NOTE', [subForm(form('QUOTE', []))]);
const tax = form('TAX', []);
const quote = form(
  'QUOTE',
  [group('SET', 'FIELD-SET', [rows(line, 2), subForm(note)]), table(tax), subForm(line)],
  {
    dataDriven: { STATE: options({ MH: 'Maharashtra' }), CARRIER: options({ R: 'Rail' }) },
    filtered: { CITY: { by: 'STATE', options: { MH: options({ PN: 'Pune' }) } } },
  },
);

/**
 * The second range has no last day and no name, so its key becomes "-1||1" and its text ALL_DATES.
 */
const FLD_POSSIBLE_DATE_FILTERS = [
  { FROM_DATE: '01/01/2024', TO_DATE: '31/01/2024', DISPLAY_NM: 'January' },
  { FROM_DATE: '-1' },
];
const dated = widget('DATED_APP', 'LIST', {
  view: { VIEW_ID: 'DATED', FLD_POSSIBLE_DATE_FILTERS },
});

let server: SampleServer;

beforeAll(async () => {
  server = await startSampleServer({ forms: [quote, line, note, tax], widgets: [dated] });
});
afterAll(() => server.close());

async function ask(action: string, fields = {}) {
  const answer = await openClient(server).send(`${action} / FDF_CODE`, fields);
  // A refused request has no form metadata, so its error text is returned instead. An empty list
  // isn't nullish and passes through.
  return answer.response?.value.HEADER_FORM_METADATA ?? answer.JSON_MAP.response.FATAL_ERROR;
}

test('a definition comes with each of its sub-forms once, and with their present options', async () => {
  // The order is that in which the ids are found. LINE is named twice but comes once. The match
  // ignores further keys, but not further forms.
  expect(await ask('INIT_FORM_HEADER_ACTION', { FORM_ID: 'QUOTE', SYSTEM: 'Kilo' })).toMatchObject([
    { f1: 'QUOTE', l1: 'TOP', a4: ['STATE', 'CARRIER'] },
    { f1: 'LINE', a3: { UNIT: [{ r7: 'U', r8: 'Kilo' }] } },
    { f1: 'NOTE' },
    { f1: 'TAX' },
  ]);
  expect(await ask('INIT_FORM_HEADER_ACTION', { FORM_ID: 'NONE' })).toEqual([]);
});

test('a reload brings the options of the items that it names', async () => {
  const reload = (ADD_DATA_ITEM_IDS: string, FORM_ID = 'QUOTE') =>
    ask('GET_ADDITIONAL_DATA_ACTION', { FORM_ID, ADD_DATA_ITEM_IDS });
  // Only the values of the JSON object count as item ids, not keys such as FIELD_0. STATE has
  // options too, but wasn't asked for.
  expect(await reload('{"FIELD_0":"CARRIER"}')).toEqual({
    a3: { CARRIER: [{ r7: 'R', r8: 'Rail' }] },
  });
  expect(await reload('{')).toBe('ADD_DATA_ITEM_IDS holds no JSON object');
  expect(await reload('{}', 'NONE')).toBe('There is no form "NONE"');
});

// A value without options, such as GA, still gives CITY an empty list. If the request lacks STATE,
// CITY is left out altogether.
test.each([
  ['[{"STATE":"MH"}]', [{ CITY: [{ r7: 'PN', r8: 'Pune' }] }]],
  ['{"STATE":"GA"}', [{ CITY: [] }]],
  ['[{"OTHER":"MH"}]', []],
])('the values %s filter the options', async (ITEMS_VALUE_LIST, lists) => {
  expect(await ask('FILTER_ITEM_VAL_ACTION', { FORM_ID: 'QUOTE', ITEMS_VALUE_LIST })).toEqual(
    lists,
  );
});

// The first case finds the view by its own id. SAVED_1 is not declared, so the second case falls
// back to the widget.
test.each([{ VIEW_ID: 'DATED' }, { VIEW_ID: 'SAVED_1', WIDGET_ID: 'DATED_APP' }])(
  'the date filter offers the ranges of %o',
  async (view) => {
    const [{ a3 }] = await ask('INIT_FORM_HEADER_ACTION', { FORM_ID: 'WUX_FILTER_FORM', ...view });
    expect(a3.FILTER_COMBO).toEqual([
      { r7: '01/01/2024|31/01/2024|0', r8: 'January' },
      { r7: '-1||1', r8: 'ALL_DATES' },
    ]);
  },
);

test('without a view the date filter offers the usual ranges', async () => {
  const [{ a3 }] = await ask('INIT_FORM_HEADER_ACTION', { FORM_ID: 'WUX_FILTER_FORM' });
  // Only the names are compared, because the days depend on the server's clock.
  const names = a3.FILTER_COMBO.map(({ r8 }: { r8: string }) => r8);
  expect(names).toEqual(['ALL_DATES', 'This month', 'Last month', 'This year']);
});

test('a container comes under its own id', async () => {
  const answer = await openClient(server).send('GET_FORM_CONTAINER_METADATA / FCDF_ACTION', {
    FORM_CONTAINER_ID: 'REAUTH_FW',
  });
  expect(answer.response.value.HEADER_FORM_CONTAINER_METADATA).toMatchObject({
    REAUTH_FW: { FORM_ID: 'REAUTH_FORM_SYSTEM', ACTIONS: [{ ACTION_ID: 'CONFIRM' }] },
  });
});

test("the user's address is shown masked", async () => {
  expect(await ask('GET_USER_MAIL_ID')).toEqual({
    DEFAULT_MAIL_ID: 'seller1@example.com',
    MASKED_MAIL_ID: 's******@example.com',
  });
});

test("the sample's forms have a text for each label", () => {
  const { accounts, texts } = server.marketplace;
  const own = [quote, line, note, tax].map(({ id }) => id);
  // Types that need no label. All but the last alternative match anywhere in the type, so FORM
  // also covers FORMCOMPOSIT.
  const withoutLabel = /HIDDEN|LABEL|FORM|EMPTY|LINE|MAND_TEXT|^(TAB|DESIGNER_)?PANEL/;
  const declared = [...(accounts.get('seller1')?.forms.values() ?? [])];
  const unlabelled = declared
    .filter(({ id }) => !own.includes(id))
    .flatMap(({ definition }) =>
      itemsOf(definition)
        .filter(({ itemType, plainLbl }) => !plainLbl && !withoutLabel.test(itemType))
        .filter(
          ({ displayNmKey }) => !texts[String(definition.bundleKey)]?.[`LBL_${displayNmKey}`],
        ),
    );
  // Comparing the list itself, not its length, makes a failure print the items that lack a text.
  expect(unlabelled).toEqual([]);
});
