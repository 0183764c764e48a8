import { describe, expect, it } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import '#kit/templateHelpers/helpers';
import { templates } from '#workspace/templates/engine';
import '../../common/templateHelpers/helpers';
import { prepareOrder } from '../../orders/record/prepareOrder';
import './summaryTemplates';
import './zavservicesummary.vqtpl';
import './zavservicesummary_Old.vqtpl';

const texts = 'LOG_DIARY_BTN SERVICE_START_DATE SERVICE_BIL_CYCLE TOT_VAL'.split(' ');
VRB.addBundle('fulfilment', Object.fromEntries(texts.map((key) => [key, key])));

const parameters = [
  { type: 'core', display: 'SHIFT', values: ['day &amp; NIGHT', 'late'], value: 'all DAY' },
  { type: 'Core', display: 'other', values: ['x'], value: 'x' },
];
const usage = [{ display: 'guards', values: ['2'] }];
const share = (order_item_id: unknown, fields: object = {}) => ({
  order_item_id,
  quantity: '10',
  dispatchedQty: '9',
  ...fields,
});

/** An order with three services: one with units, one without, and one that needs no fulfilment. */
const order = {
  wfStage: 'OrderAccepted',
  serviceStartDate: '2026-01-01',
  contract: { number: 'CN-1' },
  order_items: [
    { id: 7, title: '<i>Guard</i>', log_level: 'consumable_unit', offer_params: parameters },
    { id: 8, title: 'Cleaning', log_level: 'aggregate', version: '2.0' },
    { id: 9, title: 'Lift', isFulfilmentRequired: true, version: '1.5' },
  ].map((item) => ({ isFulfilmentRequired: 'true', ...item })),
  consignees: [
    {
      post_id: 'C1',
      qev_user_id: 'U1',
      orderNumber: '1',
      shipping_address: { name: 'Store One' },
      shipments: [
        {
          number: 'P1',
          parentShipmentNumber: -1,
          shipment_items: [
            share(7, { service_params: { usage } }),
            share(8),
            share(9),
            share('7'),
          ] as object[],
        },
      ],
    },
  ],
};

function draw(name: string, change: (record: typeof order) => unknown = () => {}): void {
  const record = structuredClone(order);
  change(record);
  prepareOrder(record as object);
  document.body.innerHTML =
    templates[`zav/fulfilment/services/${name}`]?.({ records: [record] }) ?? '';
}

const plain = (text: string | null) => (text ?? '').replace(/\s+/g, ' ').trim();
const textsOf = (selector: string) =>
  [...document.querySelectorAll(selector)].map(({ textContent }) => plain(textContent));
const dataOf = (selector: string) =>
  [...document.querySelectorAll<HTMLElement>(selector)].map(({ dataset }) => ({ ...dataset }));

const [desktop, phone, earlier] = [
  'zavservicesummary',
  'zavservicesummary_mobile',
  'zavservicesummary_Old',
];
const log = 'LOG_DIARY_BTN';
const all = `Assigned Resources ${log} Invoice Details`;

describe.each([desktop, phone])('%s', (name) => {
  it('offers the steps of a service for each consignee', () => {
    draw(name);
    expect(textsOf('#tab1 tbody td:last-child').filter(Boolean)).toEqual([
      all,
      `${log} Invoice Details`,
      '--',
    ]);
    const choice = {
      serviceStartDate: '2026-01-01',
      orderItemId: '7',
      consigneeId: 'U1',
      orderNo: 'CN-1',
      logLevel: 'consumable_unit',
    };
    expect(dataOf('#tab1 article:first-of-type td button')).toEqual([
      { itemId: 'consumableData', ...choice },
      { itemId: 'logDiary', ...choice },
      {
        itemId: 'serviceInvoiceDetails',
        ...choice,
        serviceName: '<i>Guard</i>',
        consigneeName: 'Store One',
      },
    ]);
    expect(dataOf('#tab2 [data-item-id="consumableData"]')).toEqual([
      { itemId: 'consumableData', ...choice, orderNo: '1', shipmentId: 'P1' },
    ]);
  });

  it('offers none in other stages, and none by consignee once the first service is dispatched', () => {
    draw(name, (record) => Object.assign(record, { wfStage: 'FulfillmentInProgress' }));
    expect(textsOf('td button')).toEqual([]);
    draw(name, ({ consignees: [consignee] }) => {
      Object.assign(consignee?.shipments[0]?.shipment_items[0] ?? {}, { dispatchedQty: 10 });
    });
    expect(textsOf('#tab1 td button')).toHaveLength(5);
    expect(textsOf('#tab2 td button')).toEqual([]);
    expect(document.querySelector('#tab2 td:last-child')?.childNodes).toHaveLength(0);
  });

  it('shows the core parameters, the usage, and texts from outside as text', () => {
    draw(name);
    expect(textsOf('#tab1 .zav-facts').find((text) => text.startsWith('Shift'))).toMatch(
      /^Shift: Day & night, Late SERVICE_BIL_CYCLE/,
    );
    expect(textsOf('#tab1 td:nth-child(3)')).toEqual(['Guards: 2', '--', '--']);
    expect(textsOf('#tab2 h3')).toContain('<i>Guard</i>');
  });

  it.each([
    [undefined, undefined, []],
    ['No', 'No', []],
    ['Yes', 'No', ['Download ePBG']],
    ['pending', 'No', ['Download ePBG', 'Verify ePBG']],
    ['pending', 'Yes', ['Download ePBG', 'Issuing Bank Details']],
  ])(
    'a guarantee "%s", with the issuer flag "%s", has the controls %j',
    (state, flag, controls) => {
      draw(name, (record) =>
        Object.assign(record, { isBidEpbgEnable: state, is_bidEpbg_issuer_Detail_filled: flag }),
      );
      const panel = '#tab1 > .zav-panel > .zav-buttons';
      expect(textsOf(`${panel} :is(a, button)`)).toEqual(controls);
      expect(textsOf('.epbg-init')).toEqual(
        state === 'Yes' ? ['Please download ePBG to proceed.'] : [],
      );
    },
  );
});

it('a consignee is offered other steps in a wide window than on a phone', () => {
  draw(desktop);
  expect(textsOf('#tab2 td:last-child').filter(Boolean)).toEqual([
    all,
    `${log} Invoice Details`,
    '--',
  ]);
  draw(phone);
  expect(textsOf('#tab2 td:last-child')).toEqual([`Setup Service Deliverables ${log}`, log, '--']);
});

it.each([
  [desktop, 'OrderAccepted', '', 'form'],
  [desktop, 'OrderAccepted', '2026-01-01', 'date'],
  [desktop, 'FullfillmentInProgress', '2026-01-01', 'none'],
  [phone, 'OrderAccepted', '', 'form'],
  [phone, 'FullfillmentInProgress', '2026-01-01', 'date'],
  [phone, 'OrderPaid', '2026-01-01', 'none'],
])('%s in the stage %s with the start date "%s" shows: %s', (name, wfStage, day, shown) => {
  draw(name, (record) => Object.assign(record, { wfStage, serviceStartDate: day }));
  const inputs = dataOf('#SERVICE_START_DATE input, .vsar');
  const isDate = textsOf('#tab1 > .zav-panel > p').includes('SERVICE_START_DATE: 01/01/2026');
  expect(isDate ? 'date' : inputs.length > 0 ? 'form' : 'none').toBe(shown);
  if (shown !== 'form') return;
  expect(inputs).toEqual([
    { itemId: 'serviceStartSate', contractNumber: 'CN-1' },
    { itemId: 'UpdateServiceStartSate', contractNumber: 'CN-1', orderNo: 'CN-1' },
  ]);
});

it('the earlier layout has the log diary alone, and single values', () => {
  draw(earlier);
  expect(textsOf('#tab1 td:last-child').filter(Boolean)).toEqual([log, log, log]);
  expect(dataOf('#tab2 header [data-item-id="logDiary"]')).toEqual([
    { itemId: 'logDiary', consigneeId: 'C1', orderNo: '1', shipmentId: 'P1' },
  ]);
  expect(textsOf('#tab1 .zav-facts').join()).toContain('Shift: All day');
  draw(earlier, (record) => Object.assign(record, { wfStage: 'OrderPaid' }));
  expect(textsOf('#tab1 td:last-child').filter(Boolean)).toEqual(['--', '--', '--']);
  expect(textsOf('#tab2 header [data-item-id="logDiary"]')).toEqual([]);
});
