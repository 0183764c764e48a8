/*
 * Tests the files, pages and mails that are made of a form or a widget. The form is sent as JSON
 * with its items, just as a page would describe it, and the answer is checked as text. All tests
 * share one server, whose only added widget is a list of parcels.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';
import { parcelList, parcels } from '../gallery/parcels';

let server: SampleServer;

beforeAll(async () => {
  // A single record keeps the expected lines of the list short.
  const records = parcels.slice(0, 1);
  server = await startSampleServer({ widgets: [parcelList('PARCELS', 'LIST', { records })] });
});
afterAll(() => server.close());

const post = (fields: Record<string, string>) =>
  openClient(server).post('/fulfilment/ExportServlet', fields);

/**
 * Makes an item that is a text field unless the further fields say otherwise.
 */
const entry = (screenViewData: unknown, fields = {}) => ({
  itemType: 'wux-textfield',
  bundleKey: 'fulfilment',
  screenViewData,
  ...fields,
});

/**
 * Each item stands for one case. The dock is invisible, the token is hidden and the marks have no
 * value, so none of the three may appear in the file. The papers name their files in two different
 * ways.
 */
const entries = {
  'PICKUP_FORM|||CONTACT': entry('<b>Asha (senior)</b>'),
  'PICKUP_FORM|||DOCK': entry('7', { VISIBLE_IND: 'N' }),
  'PICKUP_FORM|||TOKEN': entry('secret', { itemType: 'wux-hidden' }),
  'PICKUP_FORM|||PAPERS': entry([{ filename: 'a.pdf' }, { shortName: 'b.jpg', state: 'done' }]),
  'PICKUP_FORM|||PHOTO': entry('data:image/png;base64,iVBORw0KGgo=', {
    itemType: 'wux-ImagePicker',
  }),
  'PICKUP_FORM|||MARKS': entry(undefined, { itemType: 'wux-mandatoryText' }),
  'PICKUP_FORM|||FEES': entry('It is <b>free</b>.', { itemType: 'wux-panel' }),
  'PICKUP_FORM|||LIST': entry('PARCELS', { itemType: 'wux-widgetpanel' }),
};

/**
 * The form also names itself among its children, and the export must still list each item once.
 */
const exportForm = (fields: Record<string, string>, exportFileName?: string) =>
  post({
    INPUT_ACTION: 'EXPORT_FORM_ACTION',
    EXPORT_DATA: JSON.stringify({
      windowTitle: 'Book a pickup',
      parentFormId: 'PICKUP_FORM',
      widgetIds: [{ widgetID: 'PARCELS', exportFileName }],
      SVC: { PICKUP_FORM: { childItem: [...Object.keys(entries), 'PICKUP_FORM'] }, ...entries },
    }),
    ...fields,
  });

test('a PDF has the title, the shown items and the records of a widget', async () => {
  // The widget's records are exported first, and the path from that answer tells the form's export
  // where to find them.
  const { FilePath } = await (await post({ ONLY_CONTENT: 'Y', WIDGET_ID: 'PARCELS' })).json();
  const answer = await exportForm({ EXPORT_FORMAT: 'FORMPDF' }, FilePath);
  expect(answer.headers.get('content-type')).toBe('application/pdf');
  // In a PDF the operator Tj shows the string in brackets before it, so this collects the lines of
  // text. Brackets within a string are escaped, as in "Asha \\(senior\\)". The tags of a text
  // field stay as typed, while those of a panel are removed.
  expect((await answer.text()).match(/(?<=\().*(?=\) Tj)/g)).toEqual([
    'Book a pickup',
    'Contact: <b>Asha \\(senior\\)</b>',
    'Papers: a.pdf, b.jpg',
    'PHOTO: A picture',
    'FEES: It is free.',
    'LIST',
    'Number: City, Amount \\(INR\\), Due',
    'N-001: Pune, 10, 05/06/2026',
  ]);
});

test('a page shows values as text, and pictures', async () => {
  const page = await (await exportForm({ EXPORT_FORMAT: 'FORMHTML' })).text();
  expect(page).toContain('<h1>Book a pickup</h1>');
  // On a page the typed tags have to be escaped, or the browser would take them for markup.
  expect(page).toContain('<b>Contact</b><br>&lt;b&gt;Asha (senior)&lt;/b&gt;');
  expect(page).toContain('<img src="data:image/png;base64,iVBORw0KGgo="');
});

// A mail that can't be delivered is still answered with JSON, with the reason in the message.
test.each([
  ['ben@example.com', { STATUS: 'SUCCESS' }],
  ['ben@Example.org', { STATUS: 'FAILURE', ERROR_MESSAGE: 'This address takes no mail.' }],
])('a mail to %s is answered with its outcome', async (SEND_TO, outcome) => {
  const answer = await exportForm({ EXPORT_FORMAT: 'FORMPDF', IS_EMAIL: 'Y', SEND_TO });
  expect(await answer.json()).toEqual({ SUBJECT: 'Book a pickup', ...outcome });
});

test('the user can see the file of a mail', async () => {
  await exportForm({ EXPORT_FORMAT: 'FORMPDF', IS_EMAIL: 'Y', SEND_TO: 'ada@example.com' });
  const { get } = openClient(server);
  const page = await (await get('/fulfilment/sentMail')).text();
  // Takes the query from the link of this one mail. If there is no such link, the query is
  // undefined and the last check fails.
  const [, query] = page.match(/href="([^"]+)">Book a pickup<\/a> to ada@example\.com/) ?? [];
  expect(await (await get(`/fulfilment/sentMail${query}`)).text()).toContain('Asha \\(senior\\)');
});

test("a file has the title of the widget, in the user's words", async () => {
  const named = { VIEW_DISPLAY_NM: 'LBL_PAGING_LIST', WID_BUNDLE_KEY: 'fulfilment' };
  const answer = await post({ WIDGET_ID: 'PARCELS', EXPORT_FORMAT: 'CSV', ...named });
  // The title contains a comma, so the CSV puts it in quotes.
  expect(await answer.text()).toMatch(/^"Parcels, more at a time"/);
});
