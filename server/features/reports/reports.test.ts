/*
 * Runs reports on a sample server and reads the resulting files back through the download servlet.
 * Each test calls `openLibrary` for a server of its own, so that runs and saved reports don't leak
 * between tests. `act` sends an operation, and the `REPORT_INSTANCE_ID` in the reply to a run is
 * what `fetchFile` needs to get the file.
 */
import { expect, it, onTestFinished } from 'vitest';
import { startSampleServer } from '../../sampleServer';
import { openClient, proofFor } from '../../testClient';

const servlet = '/fulfilment/FileAttachDownloadServlet';

async function openLibrary() {
  const server = await startSampleServer();
  // Registered before anything can fail, so that the server also closes after a failed
  // expectation.
  onTestFinished(() => server.close());
  const { send, get } = openClient(server);
  // The id goes into the query unescaped, which lets a test append another parameter to it. `from`
  // replaces the signed-on client's `get` with that of another user or of nobody.
  const fetchFile = (id: string, from = get) =>
    from(`${servlet}?TRANS_REF_NO_DOWNLOAD=${id}&DOWNLOAD_FILENAME=../../package.json`);
  const act = (verb: string, values: object) => {
    // A deletion sends its values at the top level, while the other operations wrap them in a list
    // with one entry.
    const body = verb === 'DELETE_REPORT' ? values : { reportDetails: [values] };
    return send(`${verb} / RDF_CODE`, { JSON_DATA: JSON.stringify(body) });
  };
  return { server, act, fetchFile };
}

/**
 * The tests read cells by position, so the order of the selected columns matters: value, city,
 * day.
 */
const sales = {
  SYSTEM_REPORT_ID: 'SYS_ORDERS',
  REPORT_NAME: 'Sales',
  REPORT_FORMAT: 'CSV',
  REPORT_SELECTED_COLS: ['VALUE', 'CITY', 'ORDERED_ON'],
  REPORT_SORT_BY_COLS: ['VALUE'],
};

it('writes the chosen columns of the records that pass the filters, in their order', async () => {
  const { act, fetchFile } = await openLibrary();
  // Splitting at commas works as long as no cell contains a comma or quotes.
  async function table(...filters: [string, string, string][]) {
    const REPORT_FILTER_LIST = filters.map(([FILTERCOLUMN, FILTERCRITERIA, DATA]) => ({
      FILTERCOLUMN,
      FILTERCRITERIA,
      DATA,
    }));
    const run = await act('RUN_REPORT', { ...sales, REPORT_FILTER_LIST });
    const text = await (await fetchFile(run.REPORT_INSTANCE_ID)).text();
    return text
      .trim()
      .split('\r\n')
      .map((line) => line.split(','));
  }
  // This table is the yardstick for the filtered ones below, so the text `null` has to act as no
  // filter rather than as the name of a city.
  const [names, ...all] = await table(['CITY', 'equals', 'null']);
  expect(names).toEqual(['Value', 'City', 'Ordered on']);
  // Compares as numbers, because as text 10000 would come before 9000.
  expect(all).toEqual(all.toSorted(([one], [other]) => Number(one) - Number(other)));

  const large = all.filter(([value, city]) => Number(value) > 9000 && city === 'Nagpur');
  // Without a match the next comparison would hold for a table with nothing but names.
  expect(large.length).toBeGreaterThan(0);
  // Both filters have to hold, and `nag` has to find Nagpur in spite of the capital.
  expect(await table(['VALUE', '>', '9000'], ['CITY', 'contains', 'nag'])).toEqual([
    names,
    ...large,
  ]);
  // A range that starts and ends on the same day still has to include that day.
  const day = all[0]?.[2];
  expect(await table(['ORDERED_ON', 'DT_RANGE', `${day},${day}`])).toEqual([
    names,
    ...all.filter((row) => row[2] === day),
  ]);
});

it('gives a file only to its user, and says so when the report has failed', async () => {
  const { server, act, fetchFile } = await openLibrary();
  const run = await act('SAVE_RUN_REPORT', { ...sales, REPORT_FORMAT: 'PDF' });
  const id = run.REPORT_INSTANCE_ID;
  // The count has to start with a digit from 1 to 9, so a PDF without records fails.
  expect(await (await fetchFile(id)).text()).toMatch(/^%PDF.*\(Sales\).*\(Records: [1-9]\d*\)/s);
  expect((await fetchFile(id, openClient(server, 'rtl1').get)).status).toBe(404);
  expect((await fetchFile(id, (path) => fetch(server.url + path))).status).toBe(401);
  expect(await (await fetchFile('5001')).text()).toContain('This report has failed');
});

it.each([
  ['another user has left open gets no file', 'rtl1', 401],
  ['the same user has left open still gets the file', 'seller1', 200],
])('a window that %s', async (_, formerUser, status) => {
  const { server, fetchFile } = await openLibrary();
  // The request still comes from the library's own client. Only the token in its query stems from
  // the session of the former user.
  const { _asywnmb: token } = proofFor(server, server.signOn(formerUser));
  // The runs of all users have the same numbers.
  expect((await fetchFile(`5003&_asywnmb=${token}`)).status).toBe(status);
});

it.each([
  ['SAVE_REPORT', { ...sales, REPORT_NAME: 'weekly Orders' }, 'A report with this name exists.'],
  ['SAVE_REPORT', { ...sales, REPORT_ID: 'RPT999' }, 'There is no such report.'],
  ['DELETE_REPORT', { REPORT_ID: 'SYS_ORDERS' }, 'A system report cannot be deleted.'],
])('refuses %s with %j', async (verb, values, ERR_MESS) => {
  const { act } = await openLibrary();
  expect(await act(verb, values)).toMatchObject({
    success: 'false',
    REPLY_TYPE: 'ERROR',
    ERR_MESS,
  });
});
