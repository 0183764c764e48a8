import { expect, it, onTestFinished } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VRB } from '#core/texts/resourceBundle';
import '#kit/responsive/collapse';
import '#kit/templateHelpers/helpers';
import { templates } from '#workspace/templates/engine';
import '../../../common/styles/screenParts';
import '../../../common/templateHelpers/helpers';
import '../parts/helpers';
import './shipment.css';
import './shipment_details.vqtpl';

const keys = `ZAV_INVOICE_TEMP TOT_PRICE_TEMP DISP_MODE_TEMP TRACKING_CODE_TEMP TRACKING_URL_TEMP
  DELV_DATE_TEMP CRAC_GEN NA CRAC_NOT_GEN PYMNT_GEN PYMNT_DET PYMNT_NOT_GEN PYMNT_TYPE SANC_NUM
  CHEQ_NUM DD_NUM TRANS_NUM_TEMP PFMS_TRANS_NUM_TEMP BANK_TRANS_NUM_TEMP TRANS_DATE_TEMP
  AMNT_PAID_TEMP DED_TEMP MORE_TEMP`.split(/\s+/);
VRB.addBundle('fulfilment', Object.fromEntries(keys.map((key) => [key, key])));

const shipment = {
  number: 'S 1',
  zavInvoiceNo: 'Z-1',
  total: { value: '100', currency: 'INR' },
  wfStage: 'ShipmentPaid',
  paymentType: 'PFMS',
  paymentDataJson: { pfms_transaction_number: 'P-1', sanction_number: 'N-1' },
};

function draw(changes: object, order_items: object[] = [], name = 'shipment_details') {
  const data = { shipment: { ...shipment, ...changes }, order_items };
  document.body.innerHTML = templates[`zav/fulfilment/${name}`]?.(data) ?? '';
  const facts = [...document.querySelectorAll('dl > div, .zav-panel__head > :is(p, b)')];
  return facts.map(({ textContent }) => textContent.replace(/\s+/g, ' ').trim());
}

const payment = ['TRANS_DATE_TEMP: --'];

it.each([
  [
    'a paid shipment',
    {},
    [
      'CRAC_GEN: NA',
      'PYMNT_GEN: --',
      'PYMNT_TYPE: PFMS',
      'SANC_NUM: N-1',
      'PFMS_TRANS_NUM_TEMP: P-1',
      'BANK_TRANS_NUM_TEMP:',
      ...payment,
    ],
  ],
  [
    'one without deductions',
    { paymentDataJson: { amount_paid: 95, deductions: 0, remarks: '' }, paymentType: 'NEFT' },
    [
      'CRAC_GEN: NA',
      'PYMNT_GEN: --',
      'PYMNT_TYPE: NEFT',
      'TRANS_NUM_TEMP:',
      ...payment,
      'AMNT_PAID_TEMP: 95',
      'DED_TEMP: 0',
    ],
  ],
  [
    'one without payment data',
    { paymentDataJson: undefined, paymentType: 'cheque' },
    [
      'CRAC_GEN: NA',
      'PYMNT_GEN: NA',
      'PYMNT_TYPE: cheque',
      'TRANS_NUM_TEMP:',
      'TRANS_DATE_TEMP: NA',
    ],
  ],
  [
    'an accepted one',
    { wfStage: 'ShipmentAccepted', paymentType: '', paymentDataJson: '' },
    ['CRAC_GEN: NA', 'PYMNT_NOT_GEN.', 'PYMNT_TYPE: NA', 'TRANS_NUM_TEMP:', 'TRANS_DATE_TEMP: NA'],
  ],
  [
    'a dispatched one',
    { wfStage: 'ShipmentDispatched', paymentType: 'CHEQUE' },
    [
      'CRAC_NOT_GEN.',
      'PYMNT_NOT_GEN.',
      'PYMNT_TYPE: CHEQUE',
      'SANC_NUM: N-1',
      'CHEQ_NUM:',
      ...payment,
    ],
  ],
])('%s tells how far it has come', (_, changes, expected) => {
  expect(draw(changes).slice(2)).toEqual(expected);
  const { wfStage } = { ...shipment, ...changes };
  const controls = [...document.querySelectorAll('.download-crac-btn, [data-toggle]')];
  const count = { ShipmentPaid: 2, ShipmentAccepted: 1 }[wfStage] ?? 0;
  expect(controls).toHaveLength(count);
});

it.each([
  ['Courier', 'https://example.org/?a=1&b', 3, 'https://example.org/?a=1&b'],
  ['Courier', 'javascript:window.hit=1', 3, undefined],
  ['By hand', 'https://example.org/', 1, undefined],
  ['', 'https://example.org/', 0, undefined],
])(
  'sent by %j with the address %s it shows %i facts',
  (dispatchMode, tracking_url, count, link) => {
    const facts = draw({ dispatchMode, tracking_url, tracking_code: 'T', wfStage: '' });
    expect(facts.indexOf('CRAC_NOT_GEN.') - 2).toBe(count);
    expect(document.querySelector('dl a')?.getAttribute('href')).toBe(link);
    if (count === 3) expect(facts[4]).toBe(`TRACKING_URL_TEMP: ${tracking_url}`);
  },
);

it('each product tells its own reason, and one that the order lacks is left out', async () => {
  const items = [
    { id: 1, title: 'Chair', rejectedReason: 'Old' },
    { id: 2, title: 'Desk', rejectedReason: 'Scratched' },
    { id: 3, title: 'Lamp' },
  ];
  const shipped = [
    { order_item_id: 1, rejectedReason: 'Broken' },
    { order_item_id: 2 },
    { order_item_id: 9 },
    { order_item_id: 3 },
  ];
  draw({ shipment_items: shipped }, items);
  const products = [...document.querySelectorAll('tbody h3')].map(({ textContent }) => textContent);
  expect(products).toEqual(['Chair', 'Desk', 'Lamp']);
  const more = page.getByRole('button', { name: 'MORE_TEMP' });
  expect(more.elements()).toHaveLength(2);
  await userEvent.click(more.nth(1));
  await expect.element(page.getByText('Scratched')).toBeVisible();
  await expect.element(page.getByText('Broken')).not.toBeVisible();
});

it('where room is short, the titles above the products stay whole', async () => {
  const { innerWidth, innerHeight } = window;
  onTestFinished(() => page.viewport(innerWidth, innerHeight));
  await page.viewport(800, 600);
  draw({});
  const table = document.querySelector('table') as HTMLElement;
  table.style.width = '100px';
  const text = document.createRange();
  text.selectNodeContents(page.getByText('Product').element());
  expect(text.getClientRects()).toHaveLength(1);
});

it('on a phone the certificate is downloaded, elsewhere its page opens', () => {
  const control = () => document.querySelector<HTMLElement>('.download-crac-btn');
  draw({});
  expect(control()?.getAttribute('href')).toBe('/fulfilment/fds?shipmentNumber=S%201');
  draw({}, [], 'shipment_details_mobile');
  expect(control()?.dataset).toMatchObject({ zavDo: 'shipment', zavArg: 'S 1' });
  expect(document.querySelector('.shipment_details_mobile')).not.toBeNull();
});
