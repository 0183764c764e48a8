/*
 * Draws the two templates of the dashboard tile in a real browser page and reads the resulting
 * DOM. Importing the module under test registers its handler and templates, so no function of it
 * is called by name. The draw helper first passes an answer through the registered handler, then
 * renders one template per record into the body, which replaces what the test before it drew.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { VRB } from '#core/texts/resourceBundle';
import '#kit/templateHelpers/helpers';
import { templates } from '#workspace/templates/engine';
import '../../common/templateHelpers/helpers';
import './newOrders';

/**
 * The template gets its cells by position, so this order has to match the one that the templates
 * expect.
 */
const columnIds = [
  'contract_number',
  'buyer',
  'total',
  'order_items',
  'stageCaption',
  'confirmed_at',
  'noData',
];

/** Draws an answer row by row, as a list does. */
function draw(template: string, ALL_RECORDS: Record<string, unknown>[], orderExpireDuration = '') {
  const answer = { response: { value: { ALL_RECORDS } } };
  // The handler works on the answer itself, so the records are read from it afterwards. For an
  // empty list it has to supply a row, as otherwise nothing would be drawn and no greeting could
  // appear.
  VWEH.getHandler('NEW_ORDERS_APP', VWEC.AFTER_DATA_LOAD)?.('', {}, '', answer);
  const records = answer.response.value.ALL_RECORDS;
  document.body.innerHTML = records
    .map((order, rowIndex) =>
      templates[`zav/fulfilment/${template}`]?.({
        record: columnIds.map((id) => ({
          VALUE: order[id],
          rowIndex,
          totalRecords: records.length,
        })),
        additionalConfig: { ADDL_LIST_CONFIG: { orderExpireDuration } },
        // The server may leave out the number of orders.
        totalRecords: {},
      }),
    )
    .join('');
}

/**
 * Half an hour keeps the remaining time away from a full hour: 48 hours less 30 minutes is 47.5,
 * shown as 47 however long the test takes.
 */
const halfHourAgo = () => new Date(Date.now() - 30 * 60 * 1000).toISOString();

const orders = (count: number) =>
  Array.from({ length: count }, (_, index) => ({
    contract_number: `CN-${index + 1}`,
    confirmed_at: halfHourAgo(),
  }));

const headings = () => [...document.querySelectorAll('h2')].map(({ textContent }) => textContent);

beforeEach(() =>
  VRB.addBundle('fulfilment', {
    START_TEMP: 'Start with',
    NEW_ORD_TEMP: 'new orders',
    TODAY_TEMP: 'today',
    MORE_ORDERS_TEMP: 'More orders',
    EXPIRE_BY_TEMP: 'Time left',
  }),
);

describe.each(['view-order', 'view-order_mobile'])('%s', (template) => {
  it.each([1, 3, 4])('of %i orders shows three at most, and one way to all', (count) => {
    draw(template, orders(count));
    expect(headings()).toEqual(['CN-1', 'CN-2', 'CN-3'].slice(0, count));
    // The template runs once per order, yet the link to the list may appear just once.
    expect([...document.links].map(({ hash }) => hash)).toEqual(['#WORKSPACE_ID=ORDERS_WS']);
    expect(document.body.textContent.trim().endsWith('More orders')).toBe(true);
  });

  it('shows names as they are read', () => {
    // The name arrives with an HTML entity. Escaping it again would show "&amp;" to the user.
    draw(template, [{ buyer: { name: 'Roads &amp; bridges' } }]);
    expect(document.querySelector('.zav-tile__note')?.textContent).toBe('Roads & bridges');
  });

  it('greets a seller without new orders', () => {
    draw(template, []);
    expect(headings()).toEqual(['Start with new orders today!']);
    expect(document.links).toHaveLength(0);
  });
});

it.each([
  ['view-order', '48 HOUR', 'Time left: 47 hours'],
  ['view-order', '', 'Time left:'],
  ['view-order_mobile', '48 HOUR', '47 hours'],
])('%s with the period "%s" says "%s"', (template, period, text) => {
  draw(template, orders(1), period);
  expect(document.querySelector('article span:last-child')?.textContent?.trim()).toBe(text);
});
