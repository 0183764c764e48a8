/*
 * Checks the ledger through a client, against one sample server that the tests share. The server
 * starts at a given time because due dates count from today. Payments and reminders change the
 * shared entries, so they stay visible to the tests that come after.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type View, viewOf } from '../../builders/widgets';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';
import { testUser } from '../../testUser';

let server: SampleServer;
let client: ReturnType<typeof openClient>;

beforeAll(async () => {
  const keeper = testUser('keeper', { binding: 'desktop', workspaces: ['LEDGER_WS'] });
  server = await startSampleServer({ now: '2026-03-10T12:00:00+05:30', users: [keeper] });
  client = openClient(server, 'keeper');
});
afterAll(() => server.close());

const ask = async (WIDGET_ID: string, fields = {}) =>
  (await client.send('INIT_DATA_ACTION / VDF_CODE', { WIDGET_ID, ...fields })).response.value;

/** On the desktop an export also has the fields of the list's own request. */
const ofInvoices = { WIDGET_ID: 'INVOICES_APP', INPUT_ACTION: 'INIT_DATA_ACTION' };

const sumOf = (records: Record<string, number>[], field: string) =>
  records.reduce((sum, record) => sum + (record[field] ?? 0), 0);

test('the ledger has ten thousand entries, of which a screen gets some', async () => {
  // From 9990 on only 10 of the 10,000 entries are left, though 45 are asked for. The newest come
  // first, so the last one has the number 1.
  const { ALL_RECORDS, TOTAL_COUNT } = await ask('LEDGER_APP', { start: '9990', limit: '45' });
  expect([ALL_RECORDS.length, TOTAL_COUNT]).toEqual([10, 10_000]);
  expect(ALL_RECORDS.at(-1)).toMatchObject({ NUMBER: 'INV-00001', PAID: 'Y' });
});

test('the groups of sales add up to the invoices', async () => {
  const { ALL_RECORDS: states, TOTAL_COUNT } = await ask('SALES_GROUPS_APP');
  expect([states.length, TOTAL_COUNT]).toEqual([3, 3]);
  // The limit has to cover all 300 invoices, or this sum would lack some that the groups include.
  const invoices = await ask('INVOICES_APP', { limit: '300' });
  expect(sumOf(states, 'TOTAL_AMT')).toBe(sumOf(invoices.ALL_RECORDS, 'TOTAL_AMT'));
  for (const { CHILD, TOTAL_AMT } of states) expect(sumOf(CHILD, 'TOTAL_AMT')).toBe(TOTAL_AMT);
});

test('an exported list has all invoices, and no column for a shared header', async () => {
  const fields = { ...ofInvoices, PAGE_CODE_TYPE: 'VDF_CODE', EXPORT_FORMAT: 'CSV' };
  const lines = (await (await client.post('/fulfilment/ExportServlet', fields)).text()).split(
    '\r\n',
  );
  // The names of the columns stand in the second line. AMOUNTS, the parent of the net, tax and
  // total columns, must not be among them.
  expect(lines[1]).toBe('Number,Buyer,City,Account group,Net (₹),Tax (₹),Total (₹),Due,Paid');
  expect(lines.filter((line) => line.startsWith('INV-'))).toHaveLength(300);
});

test('receipts show their worth in another currency', async () => {
  const [inRupees] = (await ask('RECEIPTS_APP')).ALL_RECORDS;
  const [inDollars] = (await ask('RECEIPTS_APP', { CURRENCY_CD: 'USD' })).ALL_RECORDS;
  expect(inRupees.EQUIV_AMT).toBe(inRupees.TOTAL_AMT);
  // The server rounds to cents, so the comparison allows a small difference. For example, 590
  // rupees give 7.08 dollars.
  expect(inDollars.EQUIV_AMT).toBeCloseTo(inRupees.TOTAL_AMT * 0.012, 2);
});

test('one branch of the categories comes on demand', async () => {
  const { ALL_RECORDS } = await ask('CATEGORIES_APP');
  // Only the spare parts are neither a leaf nor come with children. Their id, sent as the node,
  // fetches the missing branch.
  const { id: node } = ALL_RECORDS.find(
    ({ leaf, children }: { leaf: boolean; children?: object[] }) => !leaf && !children,
  );
  expect((await ask('CATEGORIES_APP', { node })).ALL_RECORDS).toMatchObject([
    { NAME: 'Castors', leaf: true },
    { NAME: 'Shades', leaf: true },
  ]);
});

test('a paid invoice leaves the open ones, of which the oldest comes first', async () => {
  const open = await ask('OPEN_INVOICES_APP');
  const [{ NUMBER, DUE_DT }] = open.ALL_RECORDS;
  // The oldest open invoice is INV-09702, the first number above 9700 that 3 divides. Its age of
  // 298 entries, at 4 a day, makes 74 full days. With 30 days to pay, it was due 44 days before 10
  // March.
  expect(DUE_DT).toBe('25/01/2026');
  const reminded = await client.send('REMIND_BUYER / LEDGER', { NUMBER });
  expect(reminded.MESSAGE).toContain(NUMBER);
  expect((await ask('OPEN_INVOICES_APP')).ALL_RECORDS[0].REMINDED_DT).toBe('10/03/2026');

  // It is called twice. The first payment takes the open invoices from 100 to 99, and the second
  // must be refused.
  const pay = () => client.send('PAY_INVOICE / LEDGER', { NUMBER });
  expect((await pay()).STATUS).toBe('SUCCESS');
  const left = await ask('OPEN_INVOICES_APP');
  expect(left.TOTAL_COUNT).toBe(open.TOTAL_COUNT - 1);
  expect(left.ALL_RECORDS[0].NUMBER).not.toBe(NUMBER);
  expect((await pay()).JSON_MAP.response.FATAL_ERROR).toContain('paid already');
});

test('users without the ledger neither see nor change it', async () => {
  const { send } = openClient(server, 'buyer1');
  const list = await send('INIT_DATA_ACTION / VDF_CODE', { WIDGET_ID: 'LEDGER_APP' });
  expect(list.response.value.TOTAL_COUNT).toBe(0);
  // INV-09999 exists and is still open, since 3 divides 9999, so only the missing ledger can be
  // the reason for the refusal.
  const refused = await send('PAY_INVOICE / LEDGER', { NUMBER: 'INV-09999' });
  expect(refused.JSON_MAP.response.FATAL_ERROR).toBe('You have no ledger.');
});

test('every title and every column has a text', () => {
  const { texts, accounts } = server.marketplace;
  const { widgets = new Map(), workspaces = [] } = accounts.get('keeper') ?? {};
  const [workspace] = workspaces;
  const titles = [
    workspace?.WORKSPACE_DISPLAY_NM,
    ...(workspace?.CHILD_LAYOUTS.map(({ LAYOUT_DISPLAY_NM }) => LAYOUT_DISPLAY_NM) ?? []),
  ];
  // Comparing the keys that lack a text with an empty list makes a failure name them.
  expect(titles.filter((key) => !texts.fulfilment?.[key ?? ''])).toEqual([]);
  const ids = workspace?.CHILD_LAYOUTS.flatMap(({ CHILD_WIDGETS }) =>
    CHILD_WIDGETS.map(({ WIDGET_ID }) => WIDGET_ID),
  );
  // Titles of views carry the prefix LBL_ already, while the keys of columns get it here.
  const keys = ids?.flatMap((id) => {
    const view: View = viewOf(widgets.get(id)) ?? {};
    const { FLD_COLUMN_LIST = [] } = view;
    const columns = FLD_COLUMN_LIST as { FLD_COLUMN_DISPLAY_NAME_KEY: string }[];
    return [
      view.VIEW_DISPLAY_NM,
      ...columns.map(({ FLD_COLUMN_DISPLAY_NAME_KEY: key }) => `LBL_${key}`),
    ];
  });
  // Without this line, a lookup that finds no widgets would leave nothing to check, and the next
  // line would pass.
  expect(keys?.length).toBeGreaterThan(30);
  expect(keys?.filter((key) => !texts.ledger?.[key ?? ''])).toEqual([]);
});
