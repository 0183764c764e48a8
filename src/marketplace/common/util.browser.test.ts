/*
 * Tests util together with the list hook and the error message. The cases follow filters into
 * request fields, check what a list adds to its requests, try charges and payment states, read
 * texts, and swap one widget for another in the document. Session storage is cleared before each
 * test, but handlers, bundles and the page's body are not, so each test sets up what it needs.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { standIn } from '#test/standIn';
import { widgets } from '#workspace/widgets/widgets';
import type { FilterDescription } from './lists/filterFields';
import { setListHook } from './lists/listHook';
import { errorMessage } from './session/errorMessage';
import { util } from './util';

beforeEach(() => sessionStorage.clear());

const filter = (
  FILTER_FIELD: string,
  FILTER_CONSTRAINT: string,
  FILTER_VALUE: unknown,
  saved?: object,
): FilterDescription => ({ FILTER_FIELD, FILTER_CONSTRAINT, FILTER_VALUE, ...saved });

it('turns filters into the fields of a request', () => {
  const params = { start: 0 };
  // Without filters not even IS_FILTER_FORM is added.
  expect(util.applyDynamicFilter(params, [])).toEqual({ start: 0 });
  // Each kind of value takes its own route: a text goes into VALUE_TXT, a list travels as JSON in
  // a field that the support flag names, a range fills two date fields, and a saved date and
  // period go beside the empty text. The number in each field name is the filter's position,
  // counted from 1.
  const filters = [
    filter('a', 'contains', 'x'),
    filter('b', 'in', ['1', '2']),
    filter('c', 'range', ['01/02/2026', '03/02/2026']),
    filter('d', 'LAST_N_DAY', '', { FILTER_VALUE_DATE: '05/02/2026', FILTER_VALUE_PERIOD: 3 }),
  ];
  // The very object passed in is filled and returned, so the caller's parameters change.
  expect(util.applyDynamicFilter(params, filters)).toBe(params);
  expect(params).toEqual({
    start: 0,
    IS_FILTER_FORM: true,
    COLUMN_COUNT: 4,
    FILTER1_FIELD: 'a',
    FILTER1_CONSTRAINT: 'contains',
    FILTER1_VALUE_TXT: 'x',
    FILTER2_FIELD: 'b',
    FILTER2_CONSTRAINT: 'in',
    JSON_FILTER_DATA2: '{"FILTER2_VALUE_TXT":["1","2"]}',
    JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_FILTER_DATA2',
    FILTER3_FIELD: 'c',
    FILTER3_CONSTRAINT: 'range',
    FILTER3_VALUE_DATE: '01/02/2026',
    FILTER3_VALUE_DATE2: '03/02/2026',
    FILTER4_FIELD: 'd',
    FILTER4_CONSTRAINT: 'LAST_N_DAY',
    FILTER4_VALUE_TXT: '',
    FILTER4_VALUE_DATE: '05/02/2026',
    FILTER4_VALUE_PERIOD: 3,
  });
});

/**
 * Asks the widget's registered handler for its extra request parameters, or gives undefined if it
 * has none.
 */
const ask = (widgetId: string) => VWEH.getHandler(widgetId, VWEC.EXTRA_PARAMS_HDLR)?.({});

it('a list asks for a page only once, and for the offering chosen last', () => {
  setListHook('ORDERS_APP', () => [filter('a', 'equals', '1')], 4);
  expect(ask('ORDERS_APP')).toMatchObject({ currentPage: 4, FILTER1_FIELD: 'a' });
  // The page 4 given to setListHook went out with the first request and is not sent again.
  expect(ask('ORDERS_APP')).not.toHaveProperty('currentPage');

  // No app has been named before this call, and ORDERS_APP is expected to be filled in.
  util.selectOfferingType();
  expect(util.getGlobal('ordersAppName')).toBe('ORDERS_APP');
  util.setGlobal('ordersAppName', 'SERVICES_APP');
  util.selectOfferingType();
  // Choosing services leaves the orders list with its filter for goods, and the filter on field a
  // is gone since the offering replaced it.
  expect([ask('ORDERS_APP'), ask('SERVICES_APP')]).toMatchObject([
    { FILTER1_FIELD: 'offering_type', FILTER1_CONSTRAINT: 'equals', FILTER1_VALUE_TXT: 'goods' },
    { FILTER1_VALUE_TXT: 'services' },
  ]);
});

// The value is the order's value times its rate, without rounding to two decimals: 6000.5 at 3%
// gives 180.015. The rate does not simply rise with the order, so 1000 is charged 50 but 2500 only
// 25.
it.each([
  [500, '5%', 25],
  [1000, '5%', 50],
  [2500, '1%', 25],
  [4000, '1%', 40],
  [6000.5, '3%', 180.015],
  [9000, '4%', 360],
  [10_000, '5%', 500],
])('an order of %d is charged %s', (orderValue, percentage, value) => {
  expect(util.getCharge(orderValue)).toEqual({ percentage, value });
});

// The last column names the one test that must hold. The second row differs from the first only in
// its payment of -1, which stands for no payment, and the third shows that the case of the stage
// matters.
it.each([
  ['OrderPlaced', 'WaitingForSellerConfirmation', '77', 'isPaymentDone'],
  ['OrderPlaced', 'WaitingForSellerConfirmation', -1, undefined],
  ['orderplaced', 'WaitingForSellerConfirmation', '77', undefined],
  ['OrderPlaced', 'WaitingForSellerPayment', '-1', 'isProceedToPayment'],
  ['OrderPlaced', 'WaitingForPaymentConfirmation', '-1', 'isPaymentPending'],
  ['OrderPlaced', 'WaitingForEpbgConfirmation', '-1', 'pendingEBGConfirmation'],
])('in %s, %s with the payment %s holds %s', (...[stage, status, payment, holding]) => {
  const tests = [
    'isPaymentDone',
    'isProceedToPayment',
    'isPaymentPending',
    'pendingEBGConfirmation',
  ] as const;
  // Comparing the whole filtered list also proves that the other tests do not hold.
  expect(tests.filter((name) => util[name](stage, status, payment))).toEqual(
    holding ? [holding] : [],
  );
  expect(util.getESignText(stage, status)).toBe(
    holding === 'isProceedToPayment' ? 'PROCEED_PAYMENT' : 'proceed_to_e-Sign',
  );
});

it('reads texts', () => {
  expect(util.ucFirst('hELLO wORLD')).toBe('Hello world');
  expect(util.stringToJson('{&quot;a&quot;:1}')).toEqual({ a: 1 });
  expect(util.stringToJson('{')).toBeUndefined();
  // This is JSON inside a text field of other JSON. Its reference must stay encoded while the
  // outer record is read, since a bare quote after the 5 would end the inner text too early. It is
  // decoded once the fields are parsed themselves.
  const fields = '{"size":"5&quot;"}';
  const record = util.stringToJson(JSON.stringify({ note: 'Said &quot;no&quot;', fields }));
  expect(record).toEqual({ note: 'Said "no"', fields });
  expect(util.stringToJson(fields)).toEqual({ size: '5"' });
  // Only 12 or 16 digits without spaces pass.
  const numbers = ['123456789012', '1234567890123456', '1234567890123', '1234 5678 9012', ''];
  expect(numbers.map(util.isValidAadharNumber)).toEqual([true, true, false, false, false]);
  // February 2026 has 28 days and begins on a Sunday, so it fills four weeks from Sunday to
  // Saturday. Counted from Monday, its first day falls into a week of its own, which makes five.
  expect(util.getNumberOfWeeksInMonth(2026, 2)).toBe(4);
  expect(util.getNumberOfWeeksInMonth(2026, 2, 1, 1)).toBe(5);
});

it('tells what the codes of a refused request mean', () => {
  VRB.addBundle('fulfilment', { E1: 'No stock &amp; no date' });
  // A code with a message shows it as the bundle holds it, without encoding it again. A code
  // without one is shown itself, with its markup encoded.
  expect(errorMessage(['E1', '<E2>'])).toBe('No stock &amp; no date\n&lt;E2&gt;');
  expect(errorMessage('E1')).toBe('No stock &amp; no date');
  for (const none of [undefined, null, '', []]) {
    expect(errorMessage(none)).toBe('Error while processing data.');
  }
});

it('marks an empty answer only', () => {
  const answer = (records?: object[]) => ({ response: { value: { ALL_RECORDS: records as [] } } });
  const answers = [answer([]), answer(), answer([{ a: 1 }])];
  // The answers are changed in place. A missing list gets the same mark as an empty one, and a
  // list with records stays as it is.
  answers.forEach(util.setNoDataResponse);
  expect(answers).toEqual([[{ noData: true }], [{ noData: true }], [{ a: 1 }]].map(answer));
});

it('puts another widget in place of one, which ends', () => {
  document.body.innerHTML = '<div data-widgetid="ORDERS_APP"><p>old</p></div>';
  // Taken before the switch, because the new widget must start in this same element, which by then
  // has lost its content and bears the target's id.
  const host = document.querySelector('div');
  const destroy = vi.fn();
  const started = vi.fn();
  vi.spyOn(widgets, 'getWidget').mockReturnValue({
    widgetObject: { widgetObject: { viewConf: { destroy } } },
  } as never);
  vq.lib.app = standIn(
    class {
      constructor({ elem, ...config }: { elem?: JQuery }) {
        started(elem?.[0], config);
      }
    },
  );
  util.switchWidget({ sourceWidgetId: 'ORDERS_APP', targetWidgetId: 'SERVICES_APP' });
  expect(destroy).toHaveBeenCalledOnce();
  expect(document.body.innerHTML).toBe('<div data-widgetid="SERVICES_APP"></div>');
  // The call names only the two widgets, so switchWidget itself must add the other two settings.
  const config = { WIDGET_ID: 'SERVICES_APP', PORTLET_REQ: true, WGT_HEADER_IND: 'N' };
  expect(started.mock.calls).toEqual([[host, config]]);
});
