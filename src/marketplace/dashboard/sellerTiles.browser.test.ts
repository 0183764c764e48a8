/*
 * Checks the seller's dashboard tiles in a real page: the texts their templates draw, the
 * shortened notices on a phone, and the windows and incidents that taps open. Templates are drawn
 * directly, and widget events are raised by calling the registered handlers. Windows are never
 * really opened, since a mock takes the place of `vq.launch` and records what it was given. The
 * device is mocked, too, because previews and window sizes depend on it.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { zavUserDetails } from '#device/startUp/appDetails';
import '#kit/templateHelpers/helpers';
import { systemPreferences } from '#metadata/preferences/preferences';
import { replace } from '#test/replace';
import { standIn } from '#test/standIn';
import { templates } from '#workspace/templates/engine';
import 'templates:IMPL_COMPILED_TEMPLATE';
import '../common/templateHelpers/helpers';
import { amtFormatter } from '../common/templateHelpers/formatAmount';
import './sellerTiles';

const keys = `ONTIME LATE PENDING COUNT TRANS_VAL TRANS_COUNT BIDS_COUNT VIEW_ALL_BIDS EMPTY_BIDS
  EMPTY_RA NO_NOTIFICATIONS`.split(/\s+/);
// Gives each key itself as its text, so the expectations show which key a template used.
VRB.addBundle('fulfilment', Object.fromEntries(keys.map((key) => [key, key])));

const launch = vi.fn();
const device = vi.spyOn(systemPreferences, 'getDevice');

// Each test starts as on a phone and without recorded windows. Those for a larger screen change
// the device themselves.
beforeEach(() => {
  launch.mockClear();
  vq.launch = launch;
  device.mockReturnValue('M');
});

/**
 * Replaces the previous drawing, so that elements of an earlier test can't be found. The element
 * is in the page before it is filled, and an unknown template leaves it empty.
 */
function draw(name: string, data: object): HTMLElement {
  const elem = document.createElement('div');
  document.body.replaceChildren(elem);
  elem.innerHTML = templates[`zav/fulfilment/${name}`]?.(data) ?? '';
  return elem;
}

/**
 * Line breaks and indents of a template count as one blank, so its layout doesn't matter to the
 * expectations.
 */
const textOf = (element?: Element | null) => element?.textContent.replace(/\s+/g, ' ').trim();
const textsOf = (parent: Element, selector: string) =>
  [...parent.querySelectorAll(selector)].map(textOf);

/**
 * Returns the handler's own result. Without a handler it does nothing and returns undefined, so a
 * test has to check an effect or a result to notice a missing one.
 */
const raise = (widgetId: string, event: string, ...given: unknown[]) =>
  VWEH.getHandler(widgetId, event)?.(...(given as never[]));

/**
 * Draws a notice as its widget would: markup first, then the event that shortens it.
 */
function drawPreview(widgetId: string, name: string, records: object[]): HTMLElement {
  const elem = draw(name, { records });
  // A preview that hides its empty widget looks for it by this attribute.
  elem.dataset.widgetid = widgetId;
  raise(widgetId, VWEC.AFTER_TEMPLATE_LOAD, { elem });
  return elem;
}

// The limits themselves are not yet shortened to the next unit: 100,000 stays `100.0K` and 1000
// stays `1000`. What is no number shows as 0.
it('amounts are shortened above a thousand, a lakh and a crore', () => {
  const amounts = [25_000_000, '150000', 100_000, 1500, 1000, 'n/a', undefined];
  expect(amounts.map(amtFormatter)).toEqual(['2.5Cr', '1.5L', '100.0K', '1.5K', '1000', '0', '0']);
});

const late = { delayed_shipment_value: 5, delayed_shipment_count: 2 };
const owed = { pending_crac_payments_value: 9, pending_crac_payments_count: 1 };

// An empty list draws zeros in most of these tiles, whereas a record that lacks some values leaves
// those blank. So `late` fills just the middle part of the delivery tile.
it.each([
  ['delivery', [], '0 Ontime 0 Count 0 Late 0 Count 0 Pending 0 Count'],
  ['delivery', [late], '₹ ONTIME COUNT ₹ 5 LATE 2 COUNT ₹ PENDING COUNT'],
  ['payment', [], '0 TRANS_VAL 0 TRANS_COUNT'],
  ['payment', [owed], '₹ 9 TRANS_VAL 1 TRANS_COUNT'],
  ['seller_transaction', [{ TOTAL_VOLUME: 0, TOTAL_VALUE: 7 }], '0 0'],
  ['prod_transaction_mobile', [], '₹ 0 0 ₹ 0 0'],
  ['latest_bids', [{ totalDocumentCount: 0 }], 'EMPTY_BIDS'],
  ['latest_auctions', [], 'EMPTY_RA'],
])('%s with the records %j', (name, records, text) => {
  expect(textOf(draw(name, { records }))).toBe(text);
});

// The ids come as numbers and as texts. The text `3` passes the limit, while 4 and the text `10`
// don't, and the entries keep their order.
it('a list of bids shows those with an id below 4, wherever they stand', () => {
  const documentList = [1, '10', 2, 4, '3'].map((id) => ({
    id,
    tenderNo: `B${id}`,
    redirectUrl: `b/${id}`,
  }));
  const records = [{ totalDocumentCount: 5, redirectURL: 'all', documentList }];
  const tile = draw('latest_bids', { records });
  expect(textOf(tile)).toBe('BIDS_COUNT: 5 B1 B2 B3 VIEW_ALL_BIDS');
  const paths = [...tile.querySelectorAll('a')].map(({ dataset }) => dataset.zavArg);
  // The last path belongs to the link to all bids, which comes from the record and not from an
  // entry.
  expect(paths).toEqual(['b/1', 'b/2', 'b/3', 'all']);
});

// Whatever follows the number would otherwise become a style rule of its own.
it('a percentage is the width of its bar, and nothing else', () => {
  const cell = draw('data-percentage', { record: { PENDENCY: '40%; position: fixed' } });
  expect(cell.querySelector('[style]')?.getAttribute('style')).toBe('width: 40%');
});

// A product name with a tag has to appear as it is written, and an empty list leaves its container
// empty.
it('each product has a badge', () => {
  expect(textsOf(draw('list_of_products', ['Fan', '<b>']), '.badge')).toEqual(['Fan', '<b>']);
  expect(draw('list_of_products', []).firstElementChild?.innerHTML).toBe('');
});

// The count comes as a number or as a text. One incident has its own sentence, and zero, an empty
// text and a missing count draw no notice.
it.each([
  [1, ['A new incident is raised against you. You can view the details here.']],
  ['2', ['2 new incidents are raised against you. You can view the details here.']],
  ['0', []],
  ['', []],
  [undefined, []],
])('%j new incidents', (COUNT, notices) => {
  const box = draw('DisableSeller', { records: [{ LAST_LOGIN_RECORDS: { COUNT } }] });
  expect(textsOf(box, '.notify_seller p')).toEqual(notices);
});

// The groups are given in another order than they are shown in. The ids are numbered by their
// expected place, from the watch list with 1 and 2 to the suspension with 5, so the links at the
// end prove the order. An empty period shows as `--`.
it('each sanction has a notice that leads to its incident', () => {
  const TOTAL_DEVIATION_RECORDS = {
    SUSPEND: [{ incident_id: 5, period: '30' }],
    DISABLE: [{ incident_id: 4, period: '' }],
    NOTIFIED: [{ incident_id: 3 }],
    WATCHLIST: [{ incident_id: 1 }, { incident_id: 2 }],
  };
  const box = draw('DisableSeller', { records: [{ TOTAL_DEVIATION_RECORDS }] });
  expect(textsOf(box, '.notify_seller p')).toEqual([
    expect.stringMatching(/Number 1\.You .* 10 \(ten\) .* Watch List on Zav .* here and provide/),
    expect.stringContaining('Number 2.'),
    expect.stringMatching(/Number 3\.You .* 7 \(Seven\) .* Notified list on Zav Platform/),
    expect.stringMatching(/disabled for -- days .* Number 4\. You can view the details here\.$/),
    expect.stringContaining('suspended for 30 days'),
  ]);
  expect([...box.querySelectorAll('a')].map(({ hash }) => hash)).toEqual(
    [1, 2, 3, 4, 5].map((id) => `#WORKSPACE_ID=INCIDENT_WS&incdId=${id}`),
  );
});

/**
 * The first text has 250 characters, more than a preview holds. The second has a title that the
 * tile is expected to leave blank.
 */
const announcements = [
  { DATE: '1 May', TITLE: 'Fees', DESC: 'word '.repeat(50) },
  { DATE: '2 May', TITLE: 'ANNOUNCEMENT', DESC: 'Closed' },
];

// The preview begins with the eleven characters of `1 May Fees ` and its blank. With 38 words of
// five characters, less the last blank, that makes 200, so the cut falls right behind a word.
it('announcements are cut at 200 characters, and their window has the texts without titles', () => {
  const tile = drawPreview('SELLER_NOTIFIY_APP', 'sellerNotifications_mobile', announcements);
  expect(textsOf(tile, 'h3')).toEqual(['Fees', '']);
  const preview = tile.querySelector<HTMLElement>('#announcementText');
  expect(textOf(preview)).toBe(`1 May Fees ${'word '.repeat(38)}... Read More`);
  // The click lands on the preview and bubbles up to the teaser around it, which has the listener.
  preview?.click();
  const [{ title, message }] = launch.mock.lastCall ?? [];
  expect(title).toBe('Latest Announcement');
  // The window gets an element with both announcements in full. Their titles are gone, as the
  // window has one itself.
  expect(textOf(message)).toBe(`1 May ${'word '.repeat(50)}2 May Closed`);
});

// With no notification there is no text to shorten, so the handler leaves the tile alone. On a
// desktop the same announcements stay whole up to the last one.
it('only a phone has previews, and no notification means no preview', () => {
  const empty = drawPreview('NOTIFICATION_APP', 'Notifications_Mobile', []);
  expect(textOf(empty)).toMatch(/NO_NOTIFICATIONS$/);
  device.mockReturnValue('D');
  const tile = drawPreview('SELLER_NOTIFIY_APP', 'sellerNotifications_mobile', announcements);
  expect(textOf(tile)).toMatch(/Closed$/);
});

// The handler changes the request itself. Two of the four flags are set, and the other two must
// not appear as fields at all, which the exact comparison checks.
it("the show-cause box asks for the notices of the seller's flags", () => {
  const userDetails = { lastLoginDate: 'then', slrDefaulterInd: 'true', slrSuspendedInd: 'true' };
  zavUserDetails({ userDetails });
  const request = {};
  raise('DISABLE_APP', VWEC.BEFORE_DATA_LOAD, 'DISABLE_APP', request);
  expect(request).toEqual({ LAST_LOGIN: 'then', NOTIFIED: 'Y', SUSPEND: 'Y' });
});

// The last column is the status that the opened list asks for. Incidents and orders keep the
// blanks around it, while the catalogue and payments trim them. The character reference in the
// record is decoded for all four.
it.each([
  ['INCIDENT_STATUS_APP', 'INCIDENT_DETAIL_STATUS_APP', 'incidentStatusCount', ' On hold '],
  ['ORDER_STATUS_APP', 'ORDER_DETAIL_STATUS_APP', 'OrderCount', ' On hold '],
  ['CATALOG_STATUS_APP', 'CATALOG_DETAIL_APP', 'CatalogCount', 'On hold'],
  ['PAYMENT_STATUS_APP', 'PAYMENT_STATUS_DETAIL_APP', 'PaymentCount', 'On hold'],
])('a count of %s opens %s for its status', (tileId, widgetId, countMember, STATUS) => {
  // The expected width and the window that doesn't fill the screen belong to a desktop.
  device.mockReturnValue('D');
  // A list tells a hasty double tap from a single one, but here both mean the same.
  for (const tap of [VWEC.CELL_CLICK, VWEC.CELL_DBLCLICK]) {
    // Forgets the window of the previous tap, so that each kind of tap is checked alone.
    launch.mockClear();
    // A tap on the status column must open nothing. The list of calls below has exactly one entry,
    // so a window from here would fail the test.
    raise(tileId, tap, 'STATUS', ' Open ', { STATUS: ' Open ' });
    raise(tileId, tap, 'COUNT', 4, { STATUS: ' On&#32;hold ' });
    expect(launch.mock.calls).toMatchObject([[{ widgetId, width: '85%', fullScreenInd: false }]]);
  }
  // The tapped number is kept under a name that differs by tile.
  expect(vq.zav[countMember]).toBe(4);
  // The status isn't part of the launch. The opened widget fetches it through its handler for
  // extra parameters, so it has to be stored by the tap.
  expect(raise(widgetId, VWEC.EXTRA_PARAMS_HDLR, {})).toEqual({ STATUS });
});

// Opening an incident closes the window with the list and changes the address. Both are replaced
// by mocks here.
it('a row of the incident details opens its incident, if it names one', () => {
  const [hideModal, setHash] = [vi.fn(), vi.fn()];
  replace(vq.lib, 'modalmgr', standIn({ getActiveModalWindow: () => ({ hideModal }) }));
  replace(vq, 'HashManager', standIn({ setHash }));
  // Neither of these two taps may do anything: the first row has no incident, and the second
  // belongs to a list that doesn't lead to incidents.
  raise('INCIDENT_DETAIL_STATUS_APP', VWEC.ROW_CLICK, 0, { INCIDENT_ID: '' });
  raise('CATALOG_DETAIL_APP', VWEC.ROW_CLICK, 0, { INCIDENT_ID: '7' });
  expect(hideModal).not.toHaveBeenCalled();
  // A double tap has to act like a single one. The mocks are cleared after each round, since
  // otherwise the second would count the calls of the first.
  for (const tap of [VWEC.ROW_CLICK, VWEC.ROW_DBLCLICK]) {
    raise('INCIDENT_DETAIL_STATUS_APP', tap, 0, { INCIDENT_ID: '7' });
    expect(hideModal).toHaveBeenCalledOnce();
    expect(setHash.mock.calls).toMatchObject([[{ WORKSPACE_ID: 'INCIDENT_WS', incdId: '7' }]]);
    vi.clearAllMocks();
  }
});
