/*
 * Tests the desk's charts, exports, rights, help pages and tasks against a real sample server. One
 * server and one client, signed on as "desk1", serve all tests, so a change that one test makes to
 * that user's state would reach the later ones. Requests go through the same actions and addresses
 * that the page uses.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';

let server: SampleServer;
let client: ReturnType<typeof openClient>;

beforeAll(async () => {
  // The client needs the running server, so the order of these two steps matters.
  server = await startSampleServer();
  client = openClient(server, 'desk1');
});
afterAll(() => server.close());

const cities = { WIDGET_ID: 'SALES_BY_CITY_APP' };

const answerTo = async (action: string, fields: Record<string, string>) =>
  (await client.send(`${action} / VDF_CODE`, fields)).response.value;

/**
 * Without further fields this asks for the chart's standard view; a view id or filters can be
 * added.
 */
const shownCities = async (fields = {}): Promise<{ CITY: string; VALUE: number }[]> =>
  (await answerTo('INIT_DATA_ACTION', { ...cities, ...fields })).ALL_RECORDS;

test('the user has a saved view of a chart, which the system view does not lose', async () => {
  const { VIEWS_LIST } = await answerTo('INIT_HEADER_ACTION', cities);
  expect(VIEWS_LIST).toMatchObject([
    { VIEW_ID: 'SALES_BY_CITY_VIEW', OD_USER_NO: '-1', IS_ENTITLED: 'Y', DEFAULT_VIEW_IND: 'Y' },
    { VIEW_DISPLAY_NM: 'Largest first', OD_USER_NO: 'desk1', IS_ENTITLED: 'Y' },
  ]);
  // The id of the saved view is taken from the answer, as only its name and owner are known
  // beforehand.
  const { VIEW_ID } = VIEWS_LIST[1];
  const { VIEW_MD } = await answerTo('INIT_VIEW', { ...cities, VIEW_ID });
  expect(VIEW_MD).toMatchObject({ VIEW_ID, SYSTEM_VIEW_ID: 'SALES_BY_CITY_VIEW' });
  const values = (await shownCities({ VIEW_ID })).map(({ VALUE }) => VALUE);
  // Sorting a copy from large to small must change nothing, which proves the order without fixing
  // the numbers.
  expect(values).toEqual(values.toSorted((one, other) => other - one));
  // The standard view still has its own order, so the saved one has not replaced it.
  expect((await shownCities()).map(({ VALUE }) => VALUE)).not.toEqual(values);
});

/**
 * The filter's fields are numbered from 1, and the count says how many there are.
 */
const inPune = {
  COLUMN_COUNT: '1',
  FILTER1_FIELD: 'CITY',
  FILTER1_CONSTRAINT: 'contains',
  FILTER1_VALUE_TXT: 'Pune',
};

test('a chart and the files that are made of it follow the filters of its columns', async () => {
  // The rest of the list is compared as well, so a second city that slips through the filter fails
  // the test.
  const [pune, ...others] = await shownCities(inPune);
  expect([pune?.CITY, others]).toEqual(['Pune', []]);

  /** Sends the request like a form on a page. */
  const open = (fields: Record<string, string>) =>
    fetch(`${server.url}/fulfilment/ExportServlet`, {
      method: 'POST',
      headers: { Cookie: server.signOn('desk1'), Accept: 'text/html,*/*;q=0.8' },
      body: new URLSearchParams({ ...cities, ...inPune, ...fields }),
    });
  const csv = await open({ PAGE_CODE_TYPE: 'VDF_CODE', EXPORT_FORMAT: 'CSV' });
  expect(csv.headers.get('content-disposition')).toContain("UTF-8''Sales%20by%20city.csv");
  // The value comes from the chart's own answer, so the file and the chart have to agree.
  expect(await csv.text()).toBe(`Sales by city\r\nCity,Order value\r\nPune,${pune?.VALUE}\r\n`);
  const pdf = await open({ PAGE_CODE_TYPE: 'VECTOR_EXPORT', EXPORT_FORMAT: 'VECTORPDF' });
  // The "s" flag lets the dots run across line breaks, since the title and the record stand on
  // different lines of the file.
  expect(await pdf.text()).toMatch(/^%PDF.*\(Sales by city\).*\(Pune, /s);
  const printed = await open({ PAGE_CODE_TYPE: 'GRAPHICAL_VIEW', EXPORT_FORMAT: 'IMAGE' });
  expect(await printed.text()).toContain(`<td>Pune</td>\n<td>${pune?.VALUE}</td>`);
});

test('a widget without a right says so, and hands out no records', async () => {
  const { CHILD_WIDGETS } = await answerTo('INIT_MULTI_HEADER_ACTION', {
    WIDGET_ID: 'BOX_TAB_APP',
  });
  const rights = CHILD_WIDGETS.map(({ IS_ENTITLED }: { IS_ENTITLED: string }) => IS_ENTITLED);
  // The box holds two charts, the list of tasks and the audit widget, in this order, so only the
  // fourth lacks the right.
  expect(rights).toEqual(['Y', 'Y', 'Y', 'N']);
  const records = await answerTo('INIT_DATA_ACTION', { WIDGET_ID: 'AUDIT_APP' });
  expect(records).toMatchObject({ ALL_RECORDS: [], ADDITIONAL_DATA: { ENTL_ERROR: 'Y' } });
});

// The first name is matched by the address with a star, the second has a page of its own because
// its "help" is in small letters.
test.each(['Preferences_SALES_BY_CITY_VIEW_Help', 'Preferences_General_help'])(
  'the help page %s is there',
  async (name) => {
    const answer = await client.get(`/fulfilment/help_files/en_US/${name}.htm`);
    expect(await answer.text()).toContain('view');
    expect(answer.status).toBe(200);
  },
);

test('an order that waits for the payment of its charge is listed with that', async () => {
  const { ROWS } = await client.send('DESK_FIGURES / DESK', { WIDGET_ID: 'DESK_TODO_APP' });
  // The amount is the charge that the seller has to pay, not the worth of the order.
  const task = { name: 'Pay the charge of CN-2026-0004', amount: 59 };
  expect(ROWS).toContainEqual(expect.objectContaining(task));
});
