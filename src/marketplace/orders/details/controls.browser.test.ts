/*
 * Drives the controls of an order's screen in a browser and checks what they open, send and tell
 * the user. A test prepares the server's answers, draws only the markup that it needs and taps it;
 * then it compares the recorded launches and requests or the text of the dialog. Order 1 with the
 * contract CN-1 is taken before each test, so the expected requests carry that number. Since flows
 * can run on after a tap, tests wait for a launch, a dialog or a button that is enabled again
 * before they judge.
 */
import dayjs from 'dayjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { datePreferences } from '#core/dates/datePreferences';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { addToRequests } from '../../common/lists/requestFields';
import { setGlobal } from '../../common/session/sessionValues';
import { orderDetails } from '../record/orderDetails';
import { dataStore } from '../record/screenStore';
import {
  answerWith,
  drawScreen,
  requestsSent,
  takeOrder,
  tap,
  watchLaunches,
} from './screenFixture';

const viewAnswer = (record: object) => ({ response: { value: { ALL_RECORDS: [record] } } });

/**
 * Also proves that quick double taps lead to a single dialog. The text is read before OK is
 * pressed, since the dialog may leave the page then.
 */
const message = async () => {
  const dialog = page.getByRole('dialog');
  await expect.element(dialog).toBeVisible();
  expect(dialog.elements()).toHaveLength(1);
  const text = dialog.element().textContent;
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  return text;
};

beforeEach(() => {
  sessionStorage.clear();
  takeOrder({ number: '1', contract: { number: 'CN-1' } });
});

it('an order that arrives is held for all screens, and an empty answer changes nothing', () => {
  vq.zav.LoggingEnabled = true;
  // A shipment with the parent number -1 has to come back as the parentShipment of its consignee.
  takeOrder({
    number: '2',
    consignees: [{ shipments: [{ number: 'P', parentShipmentNumber: -1 }] }],
  });
  // Hands an answer without records straight to the handler for loaded data; order 2 must survive
  // it.
  VWEH.getHandler('ORDER_SUM_FULL_APP', VWEC.AFTER_DATA_LOAD)?.('', {}, '', {
    response: { value: { ALL_RECORDS: [] } },
  });
  expect(orderDetails.getOrderNumber()).toBe('2');
  expect(dataStore.SELECTED_ORDER).toMatchObject({
    LoggingEnabled: true,
    consignees: [{ parentShipment: { number: 'P' } }],
  });
});

// With the log level consumable_unit the log button asks the server first, with "day" it doesn't.
// The answer Y for consumable_redirect leads to CONSUMABLE_IDENTITY, an answer without it to
// LOG_DIARY.
it.each([
  ['serviceInvoiceDetails', '', [], 'ZAV_SERVICE_INVOICE_DETAILS'],
  ['consumableData', '', [], 'CONSUMABLE_IDENTITY'],
  ['logDiary', 'day', [], 'LOG_DIARY'],
  [
    'logDiary',
    'consumable_unit',
    [{ responseCode: 'SUCCESS', consumable_redirect: 'Y' }],
    'CONSUMABLE_IDENTITY',
  ],
  ['logDiary', 'consumable_unit', [{ responseCode: 'SUCCESS' }], 'LOG_DIARY'],
])(
  'the service button %s with the log level %j opens its screen',
  async (id, level, answers, name) => {
    const launch = watchLaunches();
    await answerWith(...answers.map(viewAnswer));
    drawScreen(`<button data-item-id="${id}" data-log-level="${level}" data-order-item-id="7"
    data-consignee-id="U1" data-service-name="Guards" data-service-start-date="1"></button>`);
    tap('button');
    tap('button');
    await vi.waitFor(() => expect(launch).toHaveBeenCalled());
    expect(launch.mock.calls).toEqual([[{ workspaceId: `${name}_WS`, layoutId: `${name}_SWS` }]]);
    expect(dataStore).toMatchObject({ SELECTED_ORDER_ITEM_ID: '7', SELECTED_CONSIGNEE_ID: 'U1' });
    const fields = {
      LOG_API: 'VIEW_LOG_DIARY',
      contract_number: 'CN-1',
      order_item_id: '7',
      consignee_qev_id: 'U1',
    };
    // One request is expected per prepared answer, so the rows without answers prove that nothing
    // was sent.
    expect(await requestsSent()).toMatchObject(answers.map(() => fields));
  },
);

it('the choice that the user has made last counts, also if an earlier one is still being checked', async () => {
  const launch = watchLaunches();
  // This answer alone would open the log diary, but it arrives for a choice that is no longer
  // wanted.
  await answerWith(viewAnswer({ responseCode: 'SUCCESS' }));
  const service = 'data-service-start-date="1" data-order-item-id="7"';
  drawScreen(`<button data-item-id="logDiary" data-log-level="consumable_unit" ${service}></button>
    <button data-item-id="serviceInvoiceDetails" data-consignee-id="U2" ${service}></button>`);
  tap('main button');
  tap('main button + button');
  // The first button is enabled again when its check is over. Judging earlier would miss a log
  // diary that opens late.
  await vi.waitUntil(() => !document.querySelector<HTMLButtonElement>('main button')?.disabled);
  expect(await requestsSent()).toHaveLength(1);
  expect(launch.mock.calls).toMatchObject([[{ workspaceId: 'ZAV_SERVICE_INVOICE_DETAILS_WS' }]]);
  // The outdated check must not overwrite the consignee either.
  expect(dataStore.SELECTED_CONSIGNEE_ID).toBe('U2');
});

it('a service button opens nothing without a start date, or when the server refuses', async () => {
  const launch = watchLaunches();
  await answerWith(viewAnswer({ responseCode: 'FAIL' }));
  drawScreen(`<button data-item-id="logDiary" data-log-level="consumable_unit"></button>`);
  tap('button');
  expect(await message()).toContain('Please fill in the service start date');
  Object.assign((document.querySelector('main button') as HTMLElement).dataset, {
    serviceStartDate: '1',
  });
  // A disabled button fires no click, so the next tap has to wait until the first flow has ended.
  await vi.waitUntil(() => !document.querySelector<HTMLButtonElement>('main button')?.disabled);
  tap('main button');
  expect(await message()).toContain('Something went wrong. Plesse try again later.');
  expect(launch).not.toHaveBeenCalled();
});

// Today is too early; tomorrow is accepted with slashes or dashes. The fourth row counts the days
// up to 1 January 2100, so that D-M-YYYY gives 1-1-2100 without leading zeros. The format of the
// last row has no part of a date, so the field holds nothing readable.
it.each([
  [0, 'DD/MM/YYYY', undefined],
  [1, 'DD/MM/YYYY', 1],
  [1, 'DD-MM-YYYY', 1],
  [dayjs('2100-01-01').diff(dayjs().startOf('day'), 'day'), 'D-M-YYYY', 1],
  [1, '[]', undefined],
])('a service may start %i days from now, written %s', async (days, format, sent) => {
  await answerWith(viewAnswer({ responseCode: 'FAIL', message: 'Refused' }));
  const day = dayjs().startOf('day').add(days, 'day');
  drawScreen(`<div class="input-group">
      <input data-item-id="serviceStartSate" data-contract-number="CN-1" value="${day.format(format)}">
    </div>
    <button class="vsar" data-item-id="UpdateServiceStartSate" data-contract-number="CN-1"></button>`);
  tap('button');
  // The field is locked as soon as a request is under way, and stays free if the day is refused
  // before sending.
  expect(document.querySelector('[inert] input') !== null).toBe(Boolean(sent));
  const refusal = 'Service Start Date should be greater than todays date';
  expect(await message()).toContain(sent ? 'Refused' : refusal);
  const UPDATE_SERVICE_START_DATE = day.format();
  expect(await requestsSent()).toMatchObject(sent ? [{ UPDATE_SERVICE_START_DATE }] : []);
});

// The preference makes 03-11 the 11th of March, with either separator. As 25 can't be a month,
// 25/03 is taken with the day first.
it.each([
  ['03-11-2100', '2100-03-11'],
  ['03/11/2100', '2100-03-11'],
  ['25/03/2100', '2100-03-25'],
])('%s is %s to a seller who writes the month first', async (typed, day) => {
  vi.spyOn(datePreferences, 'getDateFormat').mockReturnValue('m-d-Y');
  await answerWith(viewAnswer({ responseCode: 'FAIL', message: 'Refused' }));
  drawScreen(`<input data-item-id="serviceStartSate" data-contract-number="CN-1" value="${typed}">
    <button class="vsar" data-item-id="UpdateServiceStartSate" data-contract-number="CN-1"></button>`);
  tap('button');
  expect(await message()).toContain('Refused');
  const UPDATE_SERVICE_START_DATE = dayjs(day).format();
  expect(await requestsSent()).toMatchObject([{ UPDATE_SERVICE_START_DATE }]);
});

const button = (attributes: string) =>
  `<button class="process-order-btn" data-order-no="1" data-consignee-id="C" data-shipment-id="S" ${attributes}></button>`;

// A guarantee marked P or N stops the flow before the form. A fault of the bank account only
// warns: the form opens all the same, so the count is 1.
it.each([
  ['data-epbg-verified="P"', 0, 'The bank guarantee is being verified.'],
  ['data-epbg-verified="N"', 0, 'Please verify the bank guarantee to proceed.'],
  ['data-epbg-verified="Y" data-multi-prim-acnt="YES"', 1, 'multiple bank accounts'],
  ['data-seller-pfms-code=""', 1, 'is not verified'],
])('an invoice button with %s opens %i forms and warns', async (attributes, count, text) => {
  const launch = watchLaunches();
  drawScreen(button(attributes));
  tap('button');
  tap('button');
  expect(await message()).toContain(text);
  expect(launch).toHaveBeenCalledTimes(count);
});

it('a sound account, or a switched-off check, gives no warning', async () => {
  const launch = watchLaunches();
  // The second button would warn of a missing primary account if the check weren't switched off
  // between the two taps.
  drawScreen(button('') + button('data-valid-bank-details="NO"'));
  tap('button');
  vq.zav.globals = Object.assign(vq.zav.globals ?? {}, { ACCNT_VALIDATION_ENABLED: 'N' });
  tap('button:last-child');
  await vi.waitFor(() => expect(launch).toHaveBeenCalledTimes(2));
  expect(page.getByRole('dialog').elements()).toHaveLength(0);
});

it('the way back leads to the page and the stage that the user has left', () => {
  const launch = watchLaunches();
  setGlobal('ordersAppName', 'SERVICES_APP');
  setGlobal('wfStage', 'OrderPlaced');
  setGlobal('orderListing_pageNo', 2);
  // An older filter is left in the requests to show that the way back replaces it.
  addToRequests('SERVICES_APP', { FILTER1_VALUE_TXT: 'old' });
  drawScreen('<a href="#" data-item-id="gotoOrders">Orders</a>');
  tap('[data-item-id="gotoOrders"]');
  expect(launch.mock.calls).toEqual([[{ workspaceId: 'ORDERS_WS' }]]);
  expect(VWEH.getHandler('SERVICES_APP', VWEC.EXTRA_PARAMS_HDLR)?.({})).toMatchObject({
    currentPage: '2',
    FILTER1_VALUE_TXT: 'services',
    FILTER2_VALUE_TXT: 'OrderPlaced',
  });
});

it('the trail above the widgets stands there once, and leaves with the screen', () => {
  const launch = watchLaunches();
  const { app, draw } = drawScreen('');
  draw();
  expect(document.querySelector('#breadCrumb')?.textContent).toBe('OrdersNew Invoice');
  tap('#breadCrumb a');
  expect(launch.mock.calls).toEqual([[{ workspaceId: 'ORDERS_WS', layoutId: 'ORDERS_SWS' }]]);
  app.end();
  expect(document.querySelector('#breadCrumb')?.textContent).toBe('');

  takeOrder({ number: '2', offering_type: 'services' });
  drawScreen('');
  expect(document.querySelector('#breadCrumb')?.textContent).toBe('');
});
