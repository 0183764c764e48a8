/*
 * Draws the templates of the order screen and of the invoice from one sample order and checks what
 * a user would read and what the controls carry. For the order screen, a test passes its changes
 * to the drawing helper, which copies the order, prepares the copy, renders a template and puts
 * the result into the body. The other helpers then read texts and data attributes from the
 * document. Most tests run for the wide and the mobile template alike, so that the two stay in
 * step, and the expectations spell out where they differ.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { needs } from '#core/needs';
import { VRB } from '#core/texts/resourceBundle';
import '#kit/templateHelpers/helpers';
import { systemPreferences } from '#metadata/preferences/preferences';
import { templates } from '#workspace/templates/engine';
import '../../../common/templateHelpers/helpers';
import { prepareOrder } from '../../record/prepareOrder';
import './InvoiceFormAppTmpl.vqtpl';
import './orderTemplates';
import './zavordersummary.vqtpl';

const keys =
  `ORDER_DETAILS PRD_WISE CONSIGNEE_WISE SHIPMENT_WISE CONTRACT CONTRACT_DATE CONTACT BUYER
  DEPARTMENT LOCATION TOT_ORDER_VAL NO_OF_CONS QTY QTY_DISP NA UNIT_PRICE TOT_QTY TOT_VAL GENERATE
  GENERATE_INVOICE UPDT_DATE DELV_DATE DELV_DATE_UPTD DOWNLOAD DETAILS DWNLD_CONTRACT
  NO_AVAIL_ORDERS`.split(/\s+/);
// Each key is its own text, so an expected word in capitals mostly shows which key a template
// asked for.
VRB.addBundle('fulfilment', Object.fromEntries(keys.map((key) => [key, key])));

const isHybrid = vi.spyOn(needs, 'isHybrid', 'get');
const device = vi.spyOn(systemPreferences, 'getDevice');

// A mocked value outlasts the test that set it. Without this reset, the app mode or the tablet of
// one test would leak into the next.
beforeEach(() => {
  isHybrid.mockReturnValue(false);
  device.mockReturnValue('M');
});

const shipping_address = {
  name: 'Store ONE',
  address: '3 Mill Road',
  city: 'Nagpur',
  state: 'Maharashtra',
  zip: '440001',
  country: 'India',
  mobile: '900',
};

/** Two items for the same consignee, the first of them fully dispatched. */
const order = {
  number: '1',
  contract: { number: 'CN/1 & 2' },
  wfStage: 'FullfillmentInProgress',
  wfStatus: 'PartlyDispatched',
  isBidEpbgEnable: 'No',
  stageCaption: 'Accepted',
  buyer: { name: 'r. MEHTA', address: '2 Station Road', city: 'Nagpur', phone_number: '071' },
  totalQuantity: 8,
  order_items: [
    { id: 7, title: '<i>Chair</i>', hsn_code: '9403', quantity: 3 },
    { id: 8, title: 'Lamp', hsn_code: '', quantity: 5 },
  ],
  consignees: [
    {
      post_id: 'C1',
      orderNumber: '1',
      shipping_address,
      shipments: [
        {
          number: 'P1',
          parentShipmentNumber: -1,
          shipment_items: [
            { order_item_id: 7, quantity: '3', dispatchedQty: '3' },
            { order_item_id: 8, quantity: '5', dispatchedQty: '1' },
            { order_item_id: '8', quantity: '0', dispatchedQty: '0' },
          ],
        },
      ],
    },
  ],
};

/**
 * These settings come back as data attributes on the buttons that create an invoice. A test
 * overrides single ones through the last argument of the drawing helper.
 */
const config = { validBankDetails: 'NO', seller_pfms_code: '', pfmsBankStatus: 'Pending' };

/**
 * Changes replace whole fields at the top level: a test that passes consignees gets none of the
 * sample's. The record is cloned because preparing it works on the object itself, and all tests
 * share the sample. Each drawing replaces the body, so the queries that follow see only the latest
 * one.
 */
function draw(name: string, changes: object = {}, settings: object = {}): HTMLElement {
  const record = structuredClone({ ...order, ...changes });
  prepareOrder(record);
  const ADDITIONAL_DATA = { ADDL_LIST_CONFIG: { ...config, ...settings } };
  document.body.innerHTML =
    templates[`zav/fulfilment/${name}`]?.({ records: [record], ADDITIONAL_DATA }) ?? '';
  return document.body;
}

/**
 * Templates break and indent their markup, so runs of white space count as one space.
 */
const plain = (text: string | null) => (text ?? '').replace(/\s+/g, ' ').trim();
const textsOf = (selector: string) =>
  [...document.querySelectorAll(selector)].map(({ textContent }) => plain(textContent));
/**
 * The copy turns the browser's live dataset into a plain object that can be compared with a
 * literal.
 */
const dataOf = (selector: string) =>
  [...document.querySelectorAll<HTMLElement>(selector)].map(({ dataset }) => ({ ...dataset }));

const both = ['zavordersummary', 'zavordersummary_mobile'];

describe.each(both)('%s', (name) => {
  it('has three tabs, and two while the order waits for the seller', () => {
    draw(name);
    expect(textsOf('[role="tab"]')).toEqual(['PRD_WISE', 'CONSIGNEE_WISE', 'SHIPMENT_WISE']);
    draw(name, { wfStatus: 'WaitingForSellerConfirmation' });
    expect(textsOf('[role="tab"]')).toEqual(['PRD_WISE', 'CONSIGNEE_WISE']);
  });

  it('offers an invoice by the sums that stand beside the button', () => {
    draw(name);
    // The shipment lists quantities of 3, 5 and 0, of which 3, 1 and 0 are dispatched. That makes
    // 8 and 4, so something is left to invoice.
    expect(textsOf('#tab2 .zav-panel__head .zav-amount').slice(0, 2)).toEqual(['8', '4']);
    expect(dataOf('#tab2 .process-order-btn')).toMatchObject([
      { orderNo: '1', consigneeId: 'C1', shipmentId: 'P1' },
    ]);
    draw(name, { wfStage: 'OrderPlaced' });
    expect(textsOf('#tab2 .zav-buttons')).toEqual(['']);
    // A consignee without shipments gets dashes, whereas the stage before this leaves the place
    // for the buttons empty.
    draw(name, { consignees: [{ post_id: 'C2' }] });
    expect(textsOf('#tab2 .zav-buttons')).toEqual(['--']);
  });

  // In binary floating point, 3 times 2.3 comes out just below 6.9, so plain multiplication could
  // show a wrong last digit. The quantities 3 and 1 are those of the two consignees, not the 4 of
  // the whole product.
  it("shows each consignee's own quantities and costs, exact to the last digit", () => {
    const shipment = (quantity: number) => ({
      parentShipmentNumber: -1,
      shipment_items: [{ order_item_id: 7, quantity }],
    });
    draw(name, {
      order_items: [{ id: 7, unit_price: { value: '2.30' }, quantity: 4 }],
      consignees: [3, 1].map((quantity) => ({ shipping_address, shipments: [shipment(quantity)] })),
    });
    const figures = ['2.30', '3', '6.90', '2.30', '1', '2.30'];
    expect(textsOf('#tab2 td.zav-amount')).toEqual(figures);
  });

  it('decides about each product, whose id must have the same type', () => {
    draw(name);
    // The chair is dispatched in full, 3 of 3, and gets dashes. The lamp has 1 of 5 dispatched and
    // gets the button. The shipment's third item carries the id 8 as a text and must not be taken
    // for the lamp, whose id is a number.
    expect(textsOf('#tab1 td:last-child').filter(Boolean)).toEqual(['--', 'GENERATE']);
    expect(dataOf('#tab1 .process-order-btn')).toEqual([
      {
        orderNo: '1',
        consigneeId: 'C1',
        shipmentId: 'P1',
        epbgVerified: 'Y',
        validBankDetails: 'NO',
        sellerPfmsCode: '',
        multiPrimAcnt: '',
        pfmsBankStatus: 'Pending',
        paymentAttemptStatus: '',
      },
    ]);
  });

  it('shows what comes from outside as text, and encodes it in addresses', () => {
    draw(name);
    expect(textsOf('#tab1 h3')).toEqual(['<i>Chair</i>', 'Lamp']);
    expect(document.querySelectorAll('#tab1 .zav-note')).toHaveLength(1);
    // The contract's number holds a slash, a space and an ampersand, each of which would change
    // the meaning of an address. One kind of control keeps the number raw in a data attribute, the
    // other has it encoded in its link, and the pattern accepts both.
    const [contract] = [...document.querySelectorAll('#tab1 .zav-panel__head > .btn-default')];
    expect(contract?.getAttribute('data-zav-arg') ?? contract?.getAttribute('href')).toMatch(
      /^CN\/1 & 2$|\/fds\?contractId=CN%2F1%20%26%202$/,
    );
  });

  it('says so when there is no order, and keeps only the way back', () => {
    // The drawing helper always passes one record, so the template is called directly here.
    document.body.innerHTML = templates[`zav/fulfilment/${name}`]?.({ records: [] }) ?? '';
    expect(textsOf('.no-data-alert')).toEqual(['NO_AVAIL_ORDERS']);
    expect(dataOf('a, button').map(({ itemId }) => itemId)).toEqual(['home', 'gotoOrders']);
  });
});

const verify = { contractNo: 'CN/1 & 2', qevSellerId: 'S-9' };

// The columns are the state, the issuer flag, the start of the panel's text and the mark on the
// invoice buttons. In these rows the flag "Yes" gives the mark P. Otherwise the states "No" and
// "partial_match" give Y, and the remaining ones N.
it.each([
  ['No', 'No', undefined, 'Y'],
  ['Yes', 'No', 'Download ePBG Please download ePBG to proceed.', 'N'],
  ['Yes', 'Yes', 'Download ePBG Please download ePBG to proceed.', 'P'],
  ['partial_match', 'No', 'partial_match Download ePBG Verify ePBG ePBG Percentage: 3%', 'Y'],
  ['pending', 'Yes', 'pending Download ePBG Issuing Bank Details ePBG Percentage: 3%', 'P'],
  [undefined, undefined, 'Download ePBG Issuing Bank Details ePBG Percentage: 3%', 'N'],
])('a guarantee "%s", with the issuer flag "%s"', (state, flag, text, mark) => {
  const changes = {
    isBidEpbgEnable: state,
    is_bidEpbg_issuer_Detail_filled: flag,
    seller: { qev_seller_id: 'S-9' },
    tender_details: { epbg_details: { bg_percentage_required: 3 } },
  };
  // The panel is found by its heading, because it is missing in the first row. There both sides of
  // the comparison below are undefined.
  const panel = () => textsOf('#tab1 > .zav-panel').find((one) => one.startsWith('ePBG Details'));
  for (const name of both) {
    draw(name, changes);
    expect(panel()?.slice('ePBG Details '.length)).toEqual(
      text && expect.stringMatching(`^${text}`),
    );
    expect(dataOf('.verify-epbg')).toEqual(
      flag === 'No' && state === 'partial_match' ? [verify] : [],
    );
    expect(dataOf('#tab1 .process-order-btn')[0]?.epbgVerified).toBe(mark);
    // With the state "No", the mobile template leaves the mark off the buttons by consignee, while
    // those by product still carry it.
    const isUnmarked = name.endsWith('_mobile') && state === 'No';
    expect(dataOf('#tab2 .process-order-btn')[0]?.epbgVerified).toBe(isUnmarked ? undefined : mark);
  }
});

it('the phone app leaves the controls of a guarantee and the invoices by product to the browser', () => {
  isHybrid.mockReturnValue(true);
  draw('zavordersummary_mobile', { isBidEpbgEnable: 'Yes' });
  expect(textsOf('#tab1 > .zav-panel')[1]).toBe('ePBG Details Please download ePBG to proceed.');
  expect(dataOf('#tab1 .process-order-btn')).toEqual([]);
  expect(dataOf('#tab2 .process-order-btn')).toHaveLength(1);
  // The wide template keeps these controls even when the app mode is on.
  draw('zavordersummary', { isBidEpbgEnable: 'Yes' });
  expect(dataOf('#tab1 .process-order-btn, .epbg-download-btn')).toHaveLength(2);
});

describe('the shipments of a consignee', () => {
  const [consignee] = order.consignees;
  // The number repeats the status, so a list of shipment ids in an expectation reads as a list of
  // statuses.
  const sent = (wfStatus: string, fields: object = {}) => ({
    number: wfStatus,
    wfStatus,
    ...fields,
  });
  // The sample's own shipment comes first and has the parent number -1, which makes it the parent
  // of the three that follow.
  const shipments = [
    ...(consignee?.shipments ?? []),
    sent('ShipmentDispatched', { shipment_items: [{ order_item_id: 8, quantity: 2 }] }),
    sent('ShipmentDelivered'),
    sent('ShipmentReceived', { deliveryDate: '2026-02-03' }),
  ];
  const changes = { consignees: [{ ...consignee, shipments }] };
  const numbersOf = (selector: string) => dataOf(selector).map(({ shipmentId }) => shipmentId);

  it('leave out the parent shipment, and tell the delivery', () => {
    draw('zavordersummary', changes);
    // Three rows for four shipments show that the parent is left out. Shipments without items
    // count as 0.
    expect(textsOf('#tab3 tbody td:nth-child(3)')).toEqual(['2', '0', '0']);
    const deliveries = textsOf('#tab3 tbody td:nth-child(6)');
    expect(deliveries).toEqual([
      expect.stringMatching(/^UPDT_DATE/),
      'DELV_DATE_UPTD',
      '03/02/2026',
    ]);
    // The element for the new date is in the document from the start but hidden, and only the
    // dispatched shipment has the controls for it.
    expect(document.querySelector<HTMLElement>('.delvdatehi')?.hidden).toBe(true);
    expect(numbersOf('.vsar, .cusdelv')).toEqual(['ShipmentDispatched', 'ShipmentDispatched']);
  });

  it('can be invoiced anew until they are received, if the seller may', () => {
    draw('zavordersummary', changes, { editInvoiceEnabled: 'Y' });
    // The received shipment has no button even though the setting allows it. The details stay
    // available for all three in either case.
    expect(numbersOf('.edit-invoice-btn')).toEqual(['ShipmentDispatched', 'ShipmentDelivered']);
    draw('zavordersummary', changes, { editInvoiceEnabled: 'N' });
    expect(numbersOf('.edit-invoice-btn')).toEqual([]);
    expect(numbersOf('.vq-zav-btn-details')).toHaveLength(3);
  });

  it('get no date on a phone', () => {
    draw('zavordersummary_mobile', changes);
    expect(numbersOf('.cusdelv')).toEqual([]);
    expect(numbersOf('.delvdatehi')).toEqual(['ShipmentDispatched']);
    // The mobile template asks for the device as well: the same data gets the control on "T" but
    // not on "M".
    device.mockReturnValue('T');
    draw('zavordersummary_mobile', changes);
    expect(numbersOf('.cusdelv')).toEqual(['ShipmentDispatched']);
  });
});

it("all controls carry the consignee's id without character references", () => {
  const [consignee] = order.consignees;
  const shipment = { number: 'S1', wfStatus: 'ShipmentDispatched' };
  const shipments = [...(consignee?.shipments ?? []), shipment];
  const consignees = [{ ...consignee, post_id: 'A &amp; &quot;B&quot;', shipments }];
  for (const name of both) {
    draw(name, { consignees }, { editInvoiceEnabled: 'Y' });
    const ids = dataOf('[data-consignee-id]').map(({ consigneeId }) => consigneeId);
    // Sets drop duplicates, so a single id that was still encoded would show up as a second
    // member. The lower bound makes sure that the comparison covers several controls.
    expect(ids.length).toBeGreaterThan(4);
    expect(new Set(ids)).toEqual(new Set(['A & "B"']));
  }
});

it('names that the server writes with character references read alike in all tabs', () => {
  const [consignee] = order.consignees;
  const address = { ...shipping_address, name: 'Roads &amp; bridges' };
  draw('zavordersummary', {
    order_items: [{ id: 8, title: 'Monitor 24&quot;' }],
    consignees: [{ ...consignee, shipping_address: address }],
  });
  // The references are decoded before the text is drawn, so the quotation mark and the ampersand
  // appear as themselves, for products and consignees alike.
  expect(textsOf('#tab1 h3, #tab1 h4')).toEqual(['Monitor 24"', 'Roads & bridges']);
  expect(textsOf('#tab2 h3, #tab3 h3')).toEqual([
    'Roads & bridges',
    'Monitor 24"',
    'Roads & bridges',
  ]);
});

it("each tab words the buyer's details in its own way", () => {
  draw('zavordersummary');
  const heads = ['#tab1', '#tab2', '#tab3'].map((tab) => textsOf(`${tab} .zav-columns`)[0]);
  // The first two tabs write only the first character large and the rest small, so "r. MEHTA"
  // becomes "R. mehta", while the third keeps the text as it came. A missing department is blank,
  // dashes or "NA" in turn, and the first tab leaves out the city.
  expect(heads).toEqual([
    expect.stringMatching(/^BUYER: R\. mehta DEPARTMENT: LOCATION: 2 station road Contact: 071/),
    expect.stringMatching(/R\. mehta DEPARTMENT: -- LOCATION: Nagpur ?2 station road CONTACT: 071/),
    expect.stringMatching(/r\. MEHTA DEPARTMENT: NA LOCATION: 2 Station Road CONTACT: 071/),
  ]);
  expect(textsOf('header h2')[0]).toBe('CONTRACT # CN/1 & 2 Accepted');
  draw('zavordersummary_mobile');
  expect(textsOf('header h2')[0]).toBe('CN/1 & 2');
});

it.each(['InvoiceFormAppTmpl', 'InvoiceFormApp_Mobile_Tmpl'])(
  '%s shows the consignee who is invoiced, and no other',
  (name) => {
    const records = [{ ...structuredClone(order), consignees: [] as object[] }];
    const consignees = structuredClone(order.consignees);
    // The consignees are prepared once and get their id afterwards, so each case below differs
    // only in the ids.
    prepareOrder({ consignees });
    const drawn = (post_id: unknown, consignee_id?: unknown) => {
      const record = { ...records[0], consignees: consignees.map((one) => ({ ...one, post_id })) };
      document.body.innerHTML =
        templates[`zav/fulfilment/${name}`]?.({ records: [record, { consignee_id }] }) ?? '';
      // The first panel is not about a consignee, so it is skipped.
      return textsOf('.zav-panel').slice(1);
    };
    expect(drawn('5', '5')).toEqual([
      'Store ONE 3 Mill Road, Maharashtra, Nagpur, 440001 Contact: 900 TOT_QTY : 8 QTY_DISP : 4',
    ]);
    expect(textsOf('.zav-columns')[0]).toMatch(/DEPARTMENT: NA LOCATION: Nagpur ?2 Station Road/);
    // The ids are compared with their types: the text "5" doesn't match the number 5, and a
    // missing id matches nobody.
    expect(drawn('5', 5)).toEqual([]);
    expect(drawn('5')).toEqual([]);
  },
);
