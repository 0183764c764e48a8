/*
 * Tests the marketplace's template helpers by what they draw: each case compiles a small template,
 * renders it with a record and compares the markup. Importing the helpers registers them, and the
 * compiler has to be loaded before the first template. Tables cover helpers that return values,
 * those that choose between two branches, and deadlines; the later tests cover shipments,
 * activities, expressions and markup. The user, settings, currencies and texts are set anew before
 * each test, and the expected results rely on them.
 */
import { beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { zavUserDetails } from '#device/startUp/appDetails';
import { currencies } from '#metadata/holders/currencies';
import { loadCompiler } from '#workspace/templates/engine';
import '#workspace/templates/templateManager';
import './helpers';
import { getDuration, getExpireDuration } from './durations';

const HOUR = 3_600_000;
/**
 * A negative number gives a moment in the future.
 */
const ago = (hours: number) => new Date(Date.now() - hours * HOUR).toISOString();
const logWarning = vi.spyOn(LOGGER, 'warn').mockReturnValue();

// Again, for what the helpers have added.
beforeAll(loadCompiler);
beforeEach(() => {
  // Two tests below count the warnings, so those of earlier cases must be forgotten.
  logWarning.mockClear();
  zavUserDetails({
    userDetails: { userType: 'seller' },
    globals: { BIDS: '/a?b&c', EBG_ENABLED: 'Y' },
  });
  // USD is left out on purpose of the cases, which also cover a currency without an entry.
  currencies.setCurrDecimalPlaceList({ INR: '2', KWD: '3' });
  VRB.addBundle('fulfilment', { BIDS_RA: 'Bids &amp; auctions' });
});

/**
 * Returns what the callback has received by the time `getTemplate` returns, so it works only while
 * the compiler is loaded and the callback runs at once. The extra field keeps the record from
 * being empty where a case passes none.
 */
function render(text: string, data: object): string {
  let markup = '';
  vq.templateManager.createTemplate(text, { some: 'data', ...data }).getTemplate((result) => {
    markup = result;
  });
  return markup;
}

const [filled, half, empty] = ['star-filled', 'half-filled-star', 'star-empty'].map(
  (mark) => `<img src="images/${mark}.png" alt="rating">`,
);

// Each row holds a call, the value of `v` and the markup. A rating of 3.5 out of 5 draws three
// full stars, a half one and an empty one, and as a percentage it is 3.5 / 5, or 70. The bar for
// 2.1 is already the third. The sum of the quantities "2" and 3 is 5, as entries without a
// quantity add nothing. Zero is a value and is drawn as "0", while null gives "--". Texts that
// arrive encoded must not be encoded twice.
it.each([
  ['amount v "INR"', '1234.5', '₹ 1,234.50'],
  ['amount v "KWD"', '1.234', 'KWD 1.234'],
  ['amount v "USD"', '1,234.567', '1,234.56'],
  ['amount v', '.5', '0.50'],
  ['amount v "INR"', '', '--'],
  ['amount v "INR"', 'n/a', '--'],
  ['getChargeValue v', '2500', '25'],
  ['getChargePercentage v', '2,500.00', '1%'],
  ['showOverallRating v 5', '3.5', `${filled}${filled}${filled}${half}${empty}`],
  ['showOverallRating v 2', '3.5', `${filled}${filled}`],
  ['showOverallRating v 1', 'none', empty],
  ['showOverallRating v 5', '', ''],
  ['ratingBarValue v', 2.1, 'bar-three'],
  ['ratingBarValue v', 'x', 'bar-zero'],
  ['roundDecimal v 2', '3.10', '3.1'],
  ['rateToPercent v 5', '3.5', '70'],
  ['getArrayValues v', ['ASHA &amp; co', 'ravi'], 'Asha &amp; co, Ravi'],
  ['getArrayValues v', [], '--'],
  ['manipulateData v', 0, '0'],
  ['manipulateData v', null, '--'],
  ['manipulateData v', 'Dusk &amp; dawn', 'Dusk &amp; dawn'],
  ['manipulateData v', ['Dusk &amp; dawn', 2], 'Dusk &amp; dawn, 2'],
  ['toDate v', '2026-02-03T00:00:00+05:30', '03/02/2026'],
  ['toDate v', 'soon', '--'],
  ['fromNow v', ago(49), '2 days ago'],
  ['aggregate v "quantity"', [{ quantity: '2' }, { quantity: 3 }, {}, null], '5'],
  ['checkAllQtyDispatched 5 v', [{ dispatchedQty: 5 }], '3'],
  ['checkAllQtyDispatched "5" v', [{ dispatchedQty: 1 }], '2'],
  ['checkAllQtyDispatched 5 v', undefined, '0'],
  ['getPaymentData v "bank_name"', { bank_name: 'Sample Bank' }, 'Sample Bank'],
  ['getPaymentData v "bank_name"', { amount_paid: 1, bank_name: null }, 'NA'],
  ['getPaymentData v "secret"', { secret: 1 }, 'NA'],
  ['checkRaisedUser "BUYER" v "ASHA" "RAVI"', 'BUYER', 'Ravi'],
  ['checkRaisedUser "ADMIN" v "ASHA" "RAVI"', 'BUYER', 'Zav Admin'],
  ['checkRaisedPreServiceUser "X" v "zone" "org" "old" ""', 'SELLER', 'Old'],
  ['valpostfix v', 'CN/1', 'CN%2F1'],
  ['getValueForKey v', 'BIDS', '/a?b&amp;c'],
  ['getBundleValue "fulfilment" v', 'BIDS_RA', 'Bids &amp; auctions'],
  ['ucFirst v', '<B>LAMP', '&lt;b&gt;lamp'],
  ['ucFirst v', 'ROADS &amp; &lt;B&gt;RIDGES', 'Roads &amp; &lt;b&gt;ridges'],
  ['manipulateData v', 'written as &amp;lt;', 'written as &amp;lt;'],
])('{{%s}} of %j, inline and as a block', (call, v, result) => {
  // The closing tag of a block takes the helper's name without its arguments.
  const name = call.split(' ')[0];
  expect(render(`{{${call}}}`, { v })).toBe(result);
  expect(render(`{{#${call}}}{{/${name}}}`, { v })).toBe(result);
});

// "10" is not less than "9", so numbers in texts compare as numbers; as texts the result would be
// the opposite. "Sole &amp; Co" equals its decoded form. "constructor" is no operator, although
// every object inherits a member of that name. The parts of `zif` are joined into one expression,
// "v==3", which is false for 2. An order that has expired gives an empty text, so `isNotEmpty`
// fails for it.
it.each([
  ['ifCond "10" "<" "9"', {}, false],
  ['ifCond "2026-01-01" "==" "2026-12-31"', {}, true],
  ['ifCond "a" "==" "A"', {}, false],
  ['ifCond v "==" 1', { v: true }, true],
  ['ifCond v "===" "x"', { v: 'x' }, true],
  ['ifCond v "===" "Sole & Co"', { v: 'Sole &amp; Co' }, true],
  ['ifCond v "||" ""', { v: 'x' }, true],
  ['ifCond 1 "constructor" 1', {}, false],
  ['showTrackOrder "OrderPlaced" "OrderExpired"', {}, false],
  ['showTrackOrder "OrderAccepted" "OrderExpired"', {}, true],
  ['showAcceptOrder "OrderPlaced" "WaitingForSellerConfirmation"', {}, true],
  ['showAcceptOrder "OrderAccepted" "WaitingForSellerConfirmation"', {}, false],
  ['hidePaymentBreakup "OrderPlaced" "WaitingForEpbgConfirmation" "-1"', {}, false],
  ['viewInvoiceButton "x" v', { v: -1 }, false],
  ['viewInvoiceButton "x" v', { v: '77' }, true],
  ['viewInvoiceButton "WaitingForPaymentConfirmation" v', { v: '77' }, false],
  ['isSellerEBGEnabled', {}, true],
  ['chkSCNStatus "Closed"', {}, false],
  ['scnClosed "CLOSED"', {}, false],
  ['isRaisedAgainstRole "SELLER"', {}, true],
  ['dispAsZavAdmin "ADMIN"', {}, true],
  ['adminUserType', {}, false],
  ['checkUserType', {}, true],
  ['ifRoleIsHelpDesk', {}, false],
  ['if (ifCond v "==" "a")', { v: 'b' }, false],
  ['ifOneAndArr v "admin" "ADMIN"', { v: [1] }, true],
  ['ifOneAndArr v "admin" "ADMIN"', { v: [] }, false],
  ['isNotEmpty (getOrderExpireDuration v "48 HOUR")', { v: ago(49) }, false],
  ['isFulfilmentEnabledForService v', { v: [{}, { isFulfilmentRequired: 'true' }] }, true],
  ['xif "v > 1 && v < 3"', { v: 2 }, true],
  [`xif 'v === "Sole & Co"'`, { v: 'Sole &amp; Co' }, true],
  ['zif "v" "==" "3"', { v: 2 }, false],
])('{{#%s}} with %j', (call, data, isShown) => {
  const name = call.split(' ')[0];
  // Drawing a letter in either branch tells a false condition from a helper that draws nothing.
  expect(render(`{{#${call}}}y{{else}}n{{/${name}}}`, data)).toBe(isShown ? 'y' : 'n');
});

// With 30 of 48 hours gone, 18 are left: below 24, but not below 12, so the mark is the low alert.
// After 47.3 hours 0.7 are left, which is under an hour and shown as 42 minutes. "2 DAY" means 2 *
// 48 = 96 hours. "WEEKS" ends in a letter without a unit, so the time left is NaN, and this is
// treated like an expired period.
it.each([
  [30, '48 HOUR', 'low-alert-duration', '18 hours'],
  [47.3, '48 HOUR', 'highlight', '42 minutes'],
  [47, '48 HOUR', 'highlight', '1 hour'],
  [20, '48 HOUR', 'normal-duration', '28 hours'],
  [49, '48 HOUR', 'normal-duration', ''],
  [0, '2 DAY', 'normal-duration', '96 hours'],
  [0, '2 WEEKS', 'normal-duration', ''],
])('%d hours after the start of %s', (hours, setting, mark, text) => {
  // The clock has to stand still. Remaining times are rounded down, so a single millisecond
  // between `ago` and the drawing would turn "18 hours" into "17 hours".
  vi.useFakeTimers({ now: Date.now() });
  const data = { t: ago(hours), setting };
  expect(render('{{getExpireDurationClass t setting}}', data)).toBe(mark);
  expect(render('{{getOrderExpireDuration t setting}}', data)).toBe(text);
  vi.useRealTimers();
});

// These functions return a fixed message when no time is left, unlike the template helper
// `getOrderExpireDuration`, which returns an empty text.
it('other screens hear that a time is over', () => {
  expect(getDuration(1, ago(2))).toBe('Invalid confirmedAt date');
  expect(getExpireDuration(ago(2), '1 HOUR')).toBe('Invalid confirmedAt date');
});

it.each(['{{#shipmentWiseProduct items shipment}}x{{/shipmentWiseProduct}}', '{{g path}}'])(
  '%s draws nothing where the record lacks the values',
  (text) => {
    // The record has neither `shipment` nor `path`. For `g` the missing path becomes an empty one,
    // which finds no member and only logs a warning.
    expect(render(text, { items: [{}] })).toBe('');
  },
);

it('finds the items of a shipment', () => {
  const items = [
    { id: 1, title: 'Lamp', max_delivery_date: '2026-02-03' },
    { id: 'b', title: 'Chair', max_delivery_date: '2026-01-09' },
  ];
  // The shipped entries name their items by id, once as the text "1" where the item has the number
  // 1. Both must match.
  const shipped = [
    { order_item_id: 'b', dispatchedQty: 4, expected_delivery_date: '' },
    { order_item_id: '1', dispatchedQty: 2, expected_delivery_date: '2026-01-05' },
  ];
  const data = { items, shipped };
  const block =
    '{{#each shipped}}{{#shipmentWiseProduct ../items this}}{{title}}{{dispatchedQty}} {{/shipmentWiseProduct}}{{/each}}';
  // The order is that of the shipped entries, so the chair comes first. Inside `each`, the items
  // are reached through `../`.
  expect(render(block, data)).toBe('Chair4 Lamp2 ');
  // The later of the two items' `max_delivery_date` values, 3 February and 9 January.
  expect(render('{{maxDate items shipped}}', data)).toBe('03/02/2026');
  expect(render('{{getExpectedDeliveryDate items shipped}}', data)).toBe('--');
});

it('tells what waits for the seller', () => {
  // The helper reads the order's number from the third cell and the deadline from the fifth. The
  // number contains a character that has to be encoded in the attribute and in the text. With 73
  // hours instead of 72, the time that passes during the test can't reduce the three days.
  const record = [{}, {}, { VALUE: '<7' }, {}, { VALUE: ago(-73) }];
  // The type is given in capitals, since the helper looks it up in lower case.
  const text = render('{{showEventMessage "ORDER_ACCEPTANCE" 0}}', { record });
  expect(text).toContain('data-order-no="&lt;7">#&lt;7</span> is pending for acceptance.');
  expect(text).toContain('Expires on: in 3 days');
  expect(render('{{showEventMessage "other" 0}}', { record })).toBe('');

  // The English text serves as the key in the bundle, and is itself shown as long as the bundle
  // has no entry for it.
  VRB.appendBundle('fulfilment', { 'Expires on:': 'Läuft ab' });
  expect(render('{{showEventMessage "order_acceptance" 0}}', { record })).toContain(
    'Läuft ab in 3',
  );
});

// With a quantity of 5, the first row compares 10 with 9. In the third row the empty text on the
// left decides, so `none.name` is never read; reading it would throw and log a warning. The
// arguments of `z` are joined to "quantity-1", which gives 4. A function found by `g` is called
// with the remaining arguments.
it.each([
  ['x "quantity * 2 > 9"', 'true'],
  ['x "item.name + \' \' + this.quantity"', 'Lamp 5'],
  ['x "none && none.name"', ''],
  ['z "quantity" "-" 1', '4'],
  ['u "ucFirst" "LAMP"', 'Lamp'],
  ['g "vq.zav.globals.BIDS"', '/a?b&amp;c'],
  ['g "doubled" quantity', '10'],
])('{{%s}} is %s', (call, result) => {
  // A script of the server has declared this function.
  Object.assign(globalThis, { doubled: (value: number) => value * 2 });
  const data = { quantity: 5, item: { name: 'Lamp' }, none: '' };
  expect(render(`{{${call}}}`, data)).toBe(result);
  // `x` turns an error into a warning and an empty result, so a row that expects an empty text
  // proves little without this check.
  expect(logWarning).not.toHaveBeenCalled();
});

// The rows fail at different points. A call is a kind of expression that `evaluate` doesn't
// handle, "window" and "constructor" aren't the record's own fields, and "((" can't be parsed. For
// `g`, `location` and `eval` belong to the browser, and the constructor of `vq` is inherited.
it.each([
  'x "alert(1)"',
  'x "window"',
  'x "constructor"',
  'x "item.constructor"',
  'x "quantity = 1"',
  'x "(("',
  'g "location.href"',
  'g "eval" "1"',
  'g "vq.constructor"',
])('{{%s}} gives nothing but a warning', (call) => {
  expect(render(`{{${call}}}`, { quantity: 5, item: {} })).toBe('');
  expect(logWarning).toHaveBeenCalledOnce();
});

it.each(['{{convertHTML v}}', '{{#convertHTML v}}{{/convertHTML}}'])(
  '%s draws clean markup',
  (text) => {
    // The value arrives encoded. Putting the result into the document shows that it has become a
    // real element, and that the handler in its attribute is gone.
    document.body.innerHTML = render(text, {
      v: '&lt;b onclick=&quot;hit()&quot;&gt;New&lt;/b&gt;',
    });
    expect(document.querySelector('b')?.outerHTML).toBe('<b>New</b>');
  },
);
