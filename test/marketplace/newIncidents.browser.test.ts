/*
 * Fills in the forms for raising an incident about an order or a bid, and checks what the look-up
 * of the number brings in and what is finally sent. openAs starts a market and a user of the given
 * type, opens a form and waits until it is initialised. Entering a number starts a look-up that
 * fills boxes, lists and model values; submitting depends on its outcome, so tests hold or break
 * that answer to try out the order of events. The last test calls the hook that prepares the
 * request for a list of orders.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { MessageBus } from '#core/bus/messageBus';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { zavUserDetails } from '#device/startUp/appDetails';
import type { FormManager } from '#forms/manager/formManager';
import {
  openBidForm,
  openNewIncident,
  openOrderForm,
} from '#marketplace/incidents/raising/openNewIncident';
import '#marketplace/common/templateHelpers/helpers';
import '#marketplace/incidents/templates/lists/incident_form_details.vqtpl';
import type { HandedOver } from '#marketplace/incidents/workspace/list/listFields';
import { type Market, openMarket } from '../market/market';
import { replace } from '../replace';
import { phone } from '../suites/phone/forms/driver';
import { button, enter, readMessage, tapTwice, titles, watchRefreshes } from './incidentStage';

afterEach(() => MessageBus.publish('WORKSPACE_CHANGE', {}));

const created = { INPUT_ACTION: 'CONTRACT_INCIDENT' };
const lookUp = { INPUT_ACTION: 'GET_ORDER_DETAILS' };
/**
 * The order number travels as JSON inside commentData, so the look-up of one particular order is
 * matched by that whole string.
 */
const lookUpOf = (ORDER_NO: string) => ({ ...lookUp, commentData: JSON.stringify({ ORDER_NO }) });

async function openAs(
  userType: 'seller' | 'admin',
  open: () => Promise<FormManager | undefined> = openNewIncident,
): Promise<[Market, FormManager]> {
  const market = await openMarket(
    { untidy: ['references'] },
    userType === 'admin' ? 'admin2' : 'seller1',
  );
  zavUserDetails({ userDetails: { userType, userId: 'U1' } });
  const form = (await open()) as FormManager;
  // The form may still be setting itself up when open() resolves, and values entered before that
  // could be lost.
  await vi.waitFor(() => expect(form.isInitialized).toBe(true));
  return [market, form];
}

const boxes = () => [...document.querySelectorAll('.zav-box')].map((one) => one.textContent);
const shown = (form: FormManager, id: string) => phone.field(form, id).isShown();
/**
 * The first option of each list is left out, so a list with nothing to choose from gives an empty
 * array.
 */
const options = (name: string) =>
  [...document.querySelectorAll<HTMLOptionElement>(`select[name="${name}"] option`)]
    .map(({ value }) => value)
    .slice(1);

const firstOrder = 'CN-2026-0002';

test("a seller's incident takes the buyer and the shipments from its order", async () => {
  const [market, form] = await openAs('seller');
  Object.assign(vq.zav.globals ?? {}, { incVersion: '1' });
  const orderNo = phone.field(form, 'ORDER_NO');
  // These values have no visible field to check. The seller's id is reduced to whether there is
  // one, as its value does not matter here.
  const facts = () => {
    const { contract_number, BUYER_DEPT, seller_qev_user_id } = form.getModelData();
    return [contract_number, BUYER_DEPT, Boolean(seller_qev_user_id)];
  };
  await orderNo.enter(firstOrder);
  await vi.waitFor(() => expect(boxes()).toHaveLength(2));
  expect(boxes()).toEqual([
    expect.stringContaining('Public works'),
    expect.stringContaining('Sample traders'),
  ]);
  expect(facts()).toEqual([firstOrder, 'Public Works', true]);
  expect(form.model.getValue('RAISED_AGNST')).toBe('BUYER');
  // A seller can accuse just the buyer, so the field is filled in and locked, and the matching
  // reason is the one on show.
  expect(phone.field(form, 'RAISED_AGNST').isEnabled()).toBe(false);
  expect([shown(form, 'REASON_BUYER'), shown(form, 'REASON_SELLER')]).toEqual([true, false]);
  expect(options('SHIPMENT_NO')).toEqual(['S1002-1-1']);
  await enter({ SHIPMENT_NO: 'S1002-1-1', REASON_BUYER: 'PAYMENT_OVERDUE', INCIDENT_DESC: 'x' });

  // The user enters the field again, and leaves the number as it is.
  await orderNo.enter(firstOrder);
  // An unchanged number must not be looked up again: a second look-up would rebuild the list and
  // lose the chosen shipment.
  expect(await market.requests(lookUp)).toHaveLength(1);
  expect(form.model.getValue('SHIPMENT_NO')).toBe('S1002-1-1');

  await orderNo.enter('XX');
  await vi.waitFor(() => expect(orderNo.message()).toBe('Unknown order'));
  // A wrong number takes everything that came from the earlier order with it, or the incident
  // could name a buyer or a shipment of another order.
  expect([boxes(), facts(), options('SHIPMENT_NO')]).toEqual([[], ['', '', false], []]);
  expect(form.model.getValue('SHIPMENT_NO')).toBe('');
  button('INCIDENT_SUBMIT_BTN').click();
  await market.untilAnswered();
  expect(orderNo.message()).toBe('Unknown order');
  expect(await market.requests(created)).toEqual([]);

  // The shipment has gone with the wrong number, which a user who submits at once can't have seen.
  await orderNo.enter(firstOrder);
  // This click comes before the look-up of the corrected number has been awaited, so the form has
  // to wait for the answer and then warn instead of sending.
  button('INCIDENT_SUBMIT_BTN').click();
  expect(await readMessage('Warning')).toMatch('The order has changed.');
  expect(await market.requests(created)).toEqual([]);
  await vi.waitFor(() =>
    expect(document.activeElement).toBe(phone.field(form, 'SHIPMENT_NO').control()),
  );
  // Two quick taps must create one incident, which the empty rest of the request list confirms
  // below.
  tapTwice('INCIDENT_SUBMIT_BTN');
  expect(await readMessage('Success')).toBe('Incident 1001 created.');
  const [sent, ...more] = await market.requests(created);
  expect([sent?.fields.VERSION, more]).toEqual(['1', []]);
  // The reason was kept through the change of order, but the shipment was not and goes out empty,
  // since the user has now seen the warning and submitted again.
  expect(JSON.parse(sent?.fields.commentData ?? '')).toMatchObject({
    ORDER_NO: firstOrder,
    contract_number: firstOrder,
    REASON_BUYER: 'PAYMENT_OVERDUE',
    SHIPMENT_NO: '',
  });
});

test('blanks that came with a copied order number stay behind', async () => {
  const [market, form] = await openAs('seller');
  // The number is typed with a blank on either side, yet it must be found and sent without them.
  await phone.field(form, 'ORDER_NO').enter(` ${firstOrder} `);
  await vi.waitFor(() => expect(boxes()).toHaveLength(2));
  await enter({ REASON_BUYER: 'PAYMENT_OVERDUE', INCIDENT_DESC: 'x' });
  button('INCIDENT_SUBMIT_BTN').click();
  expect(await readMessage('Success')).toContain('created');
  const [sent] = await market.requests(created);
  expect(JSON.parse(sent?.fields.commentData ?? '')).toMatchObject({ ORDER_NO: firstOrder });
});

test('of two orders the later one counts, and the form waits for it without taking a correction', async () => {
  const [market, form] = await openAs('seller');
  const orderNo = phone.field(form, 'ORDER_NO');
  // Each look-up is held separately so that the test decides when either answer arrives.
  const letFirstGo = await market.hold(lookUpOf(firstOrder));
  const letSecondGo = await market.hold(lookUpOf('CN-2026-0004'));
  await orderNo.enter(firstOrder);
  await orderNo.enter('CN-2026-0004');
  await enter({ RAISED_AGNST: 'BUYER', REASON_BUYER: 'PAYMENT_OVERDUE', INCIDENT_DESC: 'x' });
  button('INCIDENT_SUBMIT_BTN').click();
  await letFirstGo();
  // The answer for the first order is out of date: it may neither draw its boxes nor release the
  // submission, which is waiting for the second.
  expect([boxes(), await market.requests(created)]).toEqual([[], []]);
  phone.field(form, 'INCIDENT_DESC').control().focus();
  // Text typed while the submission waits must not get into it, so the incident below still has
  // the description x.
  await userEvent.keyboard(' and half a correction');
  await letSecondGo();
  expect(await readMessage('Success')).toContain('created');
  const [sent] = await market.requests(created);
  expect(JSON.parse(sent?.fields.commentData ?? '')).toMatchObject({
    ORDER_NO: 'CN-2026-0004',
    contract_number: 'CN-2026-0004',
    INCIDENT_DESC: 'x',
  });
});

test('an order whose look-up got lost is looked up again before the incident goes out', async () => {
  const [market, form] = await openAs('seller');
  const reconnect = await market.answer(lookUp, { status: 500 });
  await phone.field(form, 'ORDER_NO').enter(firstOrder);
  await enter({ RAISED_AGNST: 'BUYER', REASON_BUYER: 'PAYMENT_OVERDUE', INCIDENT_DESC: 'x' });
  // The form is itself a dialog and comes first in titles(), so two titles mean that a message has
  // opened on top of it.
  await vi.waitFor(() => expect(titles()).toHaveLength(2));
  await readMessage(titles()[1] ?? '');
  // Submitting tries the lost look-up again. The server still fails, so another message appears
  // and no incident is created.
  button('INCIDENT_SUBMIT_BTN').click();
  await vi.waitFor(() => expect(titles()).toHaveLength(2));
  await readMessage(titles()[1] ?? '');
  expect(await market.requests(created)).toEqual([]);
  await reconnect();
  button('INCIDENT_SUBMIT_BTN').click();
  expect(await readMessage('Success')).toContain('created');
});

test('administrators choose between an order and a bid, and whom they accuse', async () => {
  const [, choice] = await openAs('admin');
  expect([choice.formId, titles()]).toEqual(['INCIDENT_OPTION_FORM', ['Create New Incident']]);
  const form = (await openOrderForm()) as FormManager;
  await enter({ ORDER_NO: firstOrder });
  await vi.waitFor(() => expect(boxes()).toHaveLength(2));
  const reasons = () => ['REASON_SELLER', 'REASON_BUYER'].filter((id) => shown(form, id));
  // An administrator has to say who is accused, so neither reason is shown until then, and the
  // field stays open.
  expect([reasons(), phone.field(form, 'RAISED_AGNST').isEnabled()]).toEqual([[], true]);
  await enter({ RAISED_AGNST: 'SELLER', REASON_SELLER: 'LATE_DELIVERY' });
  expect(reasons()).toEqual(['REASON_SELLER']);
  await enter({ RAISED_AGNST: 'BUYER' });
  // Changing the accused party swaps the two reasons and empties the hidden one, which would
  // otherwise be sent along.
  expect([reasons(), form.model.getValue('REASON_SELLER')]).toEqual([['REASON_BUYER'], '']);
});

test('a bid shows its parties, and one that cannot be used leaves only what was typed', async () => {
  const [market, form] = await openAs('admin', openBidForm);
  const bid = phone.field(form, 'BID_LOOKUP');
  const asked = { INPUT_ACTION: 'GET_BID_DETAILS' };
  await bid.enter('BID-1003');
  await vi.waitFor(() => expect(boxes()).toHaveLength(2));
  expect(options('BID_SELLERS_DROPDOWN')).toEqual(['ORG-1']);
  // The bid's details are also kept in a global, which has to be set and removed together with the
  // boxes.
  expect(vq.zav.bidResponseDetails).toBeDefined();
  await enter({ BID_SELLERS_DROPDOWN: 'ORG-1', INCIDENT_DESC: 'x' });

  // The message contains an opening tag, and the dialog shows just its text, No.
  const undo = await market.answer(asked, { json: { responseCode: 'FAILURE', message: '<b>No' } });
  await bid.enter('BID-7');
  expect(await readMessage('Error')).toBe('No');
  // The refused number is cleared as well, together with the boxes and the sellers, while the
  // description that the user typed is kept.
  expect([boxes(), options('BID_SELLERS_DROPDOWN'), bid.shown()]).toEqual([[], [], '']);
  expect(vq.zav.bidResponseDetails).toBeUndefined();
  expect(form.getModelData()).toMatchObject({ BID_SELLERS_DROPDOWN: '', INCIDENT_DESC: 'x' });
  // The same number gives its error again, so the refusal has not been remembered as an answer
  // that needs no second look-up.
  await bid.enter('BID-7');
  await readMessage('Error');
  await undo();

  await bid.enter('BID-1003');
  await vi.waitFor(() => expect(options('BID_SELLERS_DROPDOWN')).toEqual(['ORG-1']));
  await enter({ BID_SELLERS_DROPDOWN: 'ORG-1', REASON_SELLER: 'LATE_DELIVERY' });
  // The watch has to begin before the taps, or it could miss the refreshes of the two lists.
  const refreshed = watchRefreshes();
  tapTwice('BID_SUBMIT_BTN');
  expect(await readMessage('Success')).toBe('Incident 1001 created.');
  expect(refreshed).toEqual(['INCIDENT_MASTER_APP', 'ADMIN_INCIDENT_APP']);
  const [sent, ...more] = await market.requests({ INPUT_ACTION: 'BID_INCIDENT' });
  expect([sent?.fields.VERSION, more]).toEqual([undefined, []]);
});

test('an answer about an earlier bid leaves the number that the user is typing by then', async () => {
  const [market, form] = await openAs('admin', openBidForm);
  const bid = phone.field(form, 'BID_LOOKUP');
  const letGo = await market.hold({ INPUT_ACTION: 'GET_BID_DETAILS' });
  await bid.enter('BID-7');
  // fill changes the text without leaving the field, so BID-1003 has not been looked up when the
  // answer for BID-7 arrives.
  await userEvent.fill(bid.control(), 'BID-1003');
  await letGo();
  // A single title means that no error has opened over the form, and the new number has not been
  // cleared. Leaving the field then starts its look-up.
  expect([titles().length, bid.shown()]).toEqual([1, 'BID-1003']);
  await userEvent.tab();
  await vi.waitFor(() => expect(options('BID_SELLERS_DROPDOWN')).toEqual(['ORG-1']));
});

test('every bid that cannot be used says so, and one without sellers still shows its buyer', async () => {
  const [market, form] = await openAs('admin', openBidForm);
  const bid = phone.field(form, 'BID_LOOKUP');
  const asked = { INPUT_ACTION: 'GET_BID_DETAILS' };
  // One reply fails without a message and the other succeeds without a bid. Both end in the same
  // general text and an empty field.
  for (const json of [{ responseCode: 'FAIL' }, { responseCode: 'SUCCESS', BID_DATA: null }]) {
    const undo = await market.answer(asked, { json });
    await bid.enter('BID-7');
    expect(await readMessage('Error')).toBe('Error while processing data.');
    expect(bid.shown()).toBe('');
    await undo();
  }

  // Names arrive with escaped characters and are shown decoded. The buyer's office also changes
  // its case, from ROADS to Roads.
  const found = { BUYER_DETAILS: { office_zone_name: 'ROADS &amp; more' }, SELLER_DETAILS: '' };
  // For BID-8 both lists of sellers are null, which must give an empty list of options instead of
  // an error. BID-9 has one seller, whose name is shown as Sun & Sons.
  for (const [number, lists, names] of [
    ['BID-8', { COMP_IDS: null, SELLER_NAMES: null }, []],
    ['BID-9', { COMP_IDS: ['1'], SELLER_NAMES: ['Sun &amp; Sons'] }, ['Sun & Sons']],
  ] as const) {
    const json = { responseCode: 'SUCCESS', BID_DATA: { BID_DETAILS: { ...found, ...lists } } };
    const undo = await market.answer(asked, { json });
    await bid.enter(number);
    await vi.waitFor(() => expect(boxes()).toEqual([expect.stringContaining('Roads & more')]));
    const texts = [...document.querySelectorAll('[name="BID_SELLERS_DROPDOWN"] option')];
    expect(texts.slice(1).map(({ textContent }) => textContent)).toEqual(names);
    await undo();
  }
});

// A buyer's request is narrowed by what was handed over, with an empty post_id when nothing was.
// The user type counts in either case of letters, and for a seller the handed-over id is ignored.
test.each([
  ['buyer', { qevPostId: 'C1', contractNo: 'CN-1' }, { post_id: 'C1', contract_number: 'CN-1' }],
  ['BUYER', {}, { post_id: '' }],
  ['seller', { qevPostId: 'C1' }, {}],
])('the orders that are offered to a %s who has come with %j', (userType, handedOver, fields) => {
  zavUserDetails({ userDetails: { userType } });
  const { qevPostId, contractNo }: Partial<HandedOver> = handedOver;
  // Values that were not handed over are set to undefined here, so nothing from an earlier test
  // takes part.
  replace(vq.zav, 'qevPostId', qevPostId);
  replace(vq.zav, 'contractNo', contractNo);
  Object.assign(vq.zav.globals ?? {}, { incVersion: '1' });
  const params = {};
  const goOn = vi.fn();
  const hook = VWEH.getHandler('INC_FETCH_ORDERS_APP', VWEC.BEFORE_DATA_LOAD);
  // The hook adds its fields to the params object it is given and then calls goOn without
  // arguments, so the same object is checked afterwards.
  hook?.('INC_FETCH_ORDERS_APP', params, '', goOn);
  // toEqual treats a field that is undefined like a missing one, so the second case says nothing
  // about whether contract_number is set to undefined.
  expect(params).toEqual({ ...fields, get_order: 'Y', VERSION: '1' });
  expect(goOn).toHaveBeenCalledWith();
});
