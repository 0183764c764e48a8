/*
 * Tests the form in which a buyer reports a product. The product comes by way of the handlers of
 * INCIDENT_TEMPLATE_APP: load runs the one that gives the parameters, and answer passes records to
 * the one that takes the data, which then fills sellers and specification types into forms opened
 * before or after. Tests fill in fields by the code of a reason, press SUBMIT and read the
 * JSON_DATA of the request. Neither helper asks the server for the product.
 */
import { expect, test, vi } from 'vitest';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { FormManager } from '#forms/manager/formManager';
import { leaveRecord } from '#workspace/utilities/noteScreen';
import { replace } from '../replace';
import { standIn } from '../standIn';
import '#marketplace/incidents/product/productForm';
import { openMarket } from '../market/market';
import { openForm as drawForm } from '../suites/forms/stage';
import { phone } from '../suites/phone/forms/driver';
import { button, readMessage, tapTwice, untilTitles } from './incidentStage';

const formId = 'INCIDENT_PROD_FORM';
const reports = { INPUT_ACTION: 'PRODUCT_INCIDENT' };

const seller = (company_id: string, value: number) => ({
  seller_details: { company_id, name: `Seller ${company_id}`, master_company_id: company_id },
  offer_price: { currency: 'INR', value },
});

/**
 * The names hold an entity, so that the report can be checked for decoded text: 'SIZE &amp; more'
 * has to arrive as 'SIZE & more'.
 */
const specification = (code: string, values: Record<string, string>) => ({
  code,
  display_string: `${code} &amp; more`,
  sub_specs: Object.entries(values).map(([name, value]) => ({
    code: name,
    display_string: name,
    value,
  })),
});

/**
 * Both specifications have a Width, with different values. A lookup by name alone, without the
 * type, would give the wrong one in some row.
 */
const chair = {
  PRODUCT_DETAILS: {
    catalog_id: 'P1',
    title: 'Office chair',
    technical_specifications: [
      specification('SIZE', { Width: '60 &lt; 70', Height: '110' }),
      specification('FRAME', { Width: '2', Metal: 'Steel' }),
    ],
  },
  SELLERS: [seller('ORG-1', 2500), seller('ORG-2', 2750)],
};

/** Runs the handlers of the product's widget for a load. */
const load = (): unknown => VWEH.getHandler('INCIDENT_TEMPLATE_APP', VWEC.EXTRA_PARAMS_HDLR)?.({});

function answer(...records: object[]): unknown {
  const value = { ALL_RECORDS: records };
  const take = VWEH.getHandler('INCIDENT_TEMPLATE_APP', VWEC.AFTER_DATA_LOAD);
  take?.('INCIDENT_TEMPLATE_APP', {}, 'online', { response: { value } });
  // Read after the handler has run, because the handler may put another list in its place: no
  // records become one record with noData.
  return value.ALL_RECORDS;
}

/**
 * Leaves out the first option, the empty choice. If there is no such select in that row, the
 * result is an empty list.
 */
const options = (form: FormManager, name: string, row = 0) =>
  [...(form.getFormView().querySelectorAll(`select[name="${name}"]`)[row]?.children ?? [])]
    .map((option) => (option as HTMLOptionElement).value)
    .slice(1);

const shown = (form: FormManager, itemId: string) => phone.field(form, itemId).isShown();

const fill = async (form: FormManager, values: Record<string, string>, row = 0) => {
  // One field after the other, in the order they are written, since a choice can fill the next
  // field: SPEC_TYPES has to come before SPEC_NAME.
  for (const [itemId, value] of Object.entries(values)) {
    await phone.field(form, itemId, row).enter(value);
  }
};

test('each form offers the sellers, whether it or the product comes first', async () => {
  await openMarket({}, 'buyer1');
  load();
  const first = await drawForm({ formId });
  expect(options(first, 'SELLER_NAME')).toEqual([]);
  // The form is already open with no sellers, so the arriving product has to fill it. The loop
  // below covers the other order, and a second opening shows that the first did not use the
  // product up.
  answer(chair);
  expect(options(first, 'SELLER_NAME')).toEqual(['ORG-1', 'ORG-2']);
  expect(options(first, 'SPEC_TYPES')).toEqual(['SIZE', 'FRAME']);
  first.destroy();
  for (let opening = 0; opening < 2; opening++) {
    const next = await drawForm({ formId });
    expect(options(next, 'SELLER_NAME')).toEqual(['ORG-1', 'ORG-2']);
    next.destroy();
  }
  expect(vq.zav.productSellersLoadFM).toBeUndefined();
});

test('a seller who has no price at the moment can be reported too', async () => {
  await openMarket({}, 'buyer1');
  const { seller_details } = seller('ORG-3', 0);
  answer({ ...chair, SELLERS: [...chair.SELLERS, { seller_details }] });
  const form = await drawForm({ formId });
  expect(options(form, 'SELLER_NAME')).toEqual(['ORG-1', 'ORG-2', 'ORG-3']);
  // ORG-2 comes first so that a price is filled in. Choosing ORG-3, who has no offer_price, must
  // then empty it rather than leave 2750 behind.
  await fill(form, { REASON: '2038', SELLER_NAME: 'ORG-2' });
  await fill(form, { SELLER_NAME: 'ORG-3' });
  expect(form.model.getValue('OFFERED_PRICE')).toBe('');
});

test('the parts of the form follow the reason, the toggles and the other price', async () => {
  await openMarket({}, 'buyer1');
  answer(chair);
  const form = await drawForm({ formId });
  // What the form sets up by itself must not count as a change made by the user.
  expect(form.model.dataChanged).toBe(false);
  // Lists the visible fields in the order of this array, not in that of the screen.
  const seen = () =>
    ['SELLER_NAME', 'OFFERED_PRICE', 'LINK_SOURCE', 'PRICE_SECT_TGL', 'OTHER_REASON'].filter((id) =>
      shown(form, id),
    );
  expect(seen()).toEqual([]);
  await fill(form, { REASON: '1988' });
  expect(seen()).toEqual(['SELLER_NAME']);
  await fill(form, { REASON: '2038' });
  expect(seen()).toEqual(['SELLER_NAME', 'OFFERED_PRICE', 'LINK_SOURCE', 'PRICE_SECT_TGL']);

  await fill(form, { SELLER_NAME: 'ORG-2' });
  expect(phone.field(form, 'OFFERED_PRICE').shown()).toBe('INR 2750');
  expect(phone.field(form, 'LINK_SOURCE').isEnabled()).toBe(false);
  await fill(form, { PRICE_SOURCE: '900', LINK_SOURCE: 'example.org' });
  // Taking the source back disables the link again and empties it, so that the typed address is
  // not kept for a source that is no longer chosen.
  await fill(form, { PRICE_SOURCE: '' });
  expect(phone.field(form, 'LINK_SOURCE').isEnabled()).toBe(false);
  expect(form.model.getValue('LINK_SOURCE')).toBe('');

  await fill(form, { PRICE_SECT_TGL: 'off' });
  // The toggle hides the seller along with the price but stays itself, or it could not be turned
  // on again.
  expect(seen()).toEqual(['PRICE_SECT_TGL']);
  await fill(form, { REASON: '1986' });
  expect(seen()).toEqual(['OTHER_REASON']);
});

test('each specification has the values of its own type', async () => {
  const market = await openMarket({}, 'buyer1');
  answer(chair);
  const form = await drawForm({ formId });
  await fill(form, { REASON: '1993', SPECIFICATION_TGL: 'on' });
  const value = (row: number) => phone.field(form, 'SPEC_VALUE', row).shown();

  await fill(form, { SPEC_TYPES: 'SIZE', SPEC_NAME: 'Width' });
  button('ADD_BTN').click();
  await fill(form, { SPEC_TYPES: 'FRAME', SPEC_NAME: 'Width' }, 1);
  expect([value(0), value(1)]).toEqual(['60 < 70', '2']);
  // A new type in the first row clears that row's name and value, since Width of SIZE means
  // nothing under FRAME. The second row keeps its '2'.
  await fill(form, { SPEC_TYPES: 'FRAME' });
  expect([options(form, 'SPEC_NAME'), value(0), value(1)]).toEqual([['Width', 'Metal'], '', '2']);
  expect(form.model.getValue('SPEC_NAME', 0, 'INCIDENT_SPEC_FORM')).toBeFalsy();

  // This removes the first row, so the value '2' moves up. The next delete meets the last row,
  // which is emptied rather than removed and still offers both types.
  button('DELETE').click();
  expect([form.getNumberOfSubForms('INCIDENT_SPEC_FORM'), value(0)]).toEqual([1, '2']);
  button('DELETE').click();
  expect([options(form, 'SPEC_TYPES'), value(0)]).toEqual([['SIZE', 'FRAME'], '']);

  await fill(form, { SPEC_TYPES: 'SIZE', SPEC_NAME: 'Height', SPEC_CORRECT_VALUE: '9' });
  await fill(form, { ISSUE_DESCRIPTION: 'Too low' });
  button('SUBMIT').click();
  await readMessage('Success');
  const [sent] = await market.requests(reports);
  const { commentData } = JSON.parse(sent?.fields.JSON_DATA ?? '');
  expect(commentData.INCIDENT_DETAILS).toMatchObject({
    specificationIssue: true,
    SPECIFICATION_ISSUE_DETAILS: [
      {
        specificationType: 'SIZE',
        specificationPrimaryName: 'SIZE & more',
        specificationCode: 'Height',
        specificationName: 'Height',
        specificationValue: '110',
        specificationCorrectValue: '9',
      },
    ],
  });
});

test('a seller chosen for another reason is not reported', async () => {
  const market = await openMarket({}, 'buyer1');
  answer(chair);
  const form = await drawForm({ formId });
  await fill(form, { REASON: '1988', SELLER_NAME: 'ORG-2' });
  // The new reason makes the earlier choice void: the report names ORG-1, the first seller of the
  // product, and leaves offeringSeller empty.
  await fill(form, { REASON: '1987', ISSUE_DESCRIPTION: 'Another chair' });
  button('SUBMIT').click();
  await readMessage('Success');
  const [sent] = await market.requests(reports);
  const { commentData } = JSON.parse(sent?.fields.JSON_DATA ?? '');
  expect(commentData).toMatchObject({
    seller_comp_id: 'ORG-1',
    INCIDENT_DETAILS: { PRICE_ISSUE_DETAILS: { offeringSeller: '' } },
  });
});

test('a report goes out once, and only for a product that has arrived', async () => {
  const market = await openMarket({}, 'buyer1');
  const setHash = vi.fn();
  vi.stubGlobal('preProductId', 'P1');
  replace(vq, 'HashManager', standIn({ setHash, getHashData: () => ({}) }));
  answer(chair);
  // This load comes after the answer, and a submit is refused from here until a product arrives
  // again. An answer without records does not change that.
  expect(load()).toEqual({ PRODUCT_ID: 'P1' });
  const form = await drawForm({ formId });
  await fill(form, { REASON: '2038', ISSUE_DESCRIPTION: 'Cheaper elsewhere' });
  button('SUBMIT').click();
  expect(await readMessage('Error')).toBe('No product is chosen.');
  expect(answer()).toEqual([{ noData: true }]);
  button('SUBMIT').click();
  expect(await readMessage('Error')).toBe('No product is chosen.');
  expect(await market.requests(reports)).toEqual([]);

  answer(chair);
  await fill(form, { SELLER_NAME: 'ORG-2' });
  // The returned undo takes this failure back, so that the next submit gets the market's usual
  // answer. The tag in the message is dropped here, leaving 'No'.
  const undo = await market.answer(reports, { json: { responseCode: 'FAIL', message: '<b>No' } });
  button('SUBMIT').click();
  expect(await readMessage('Error')).toBe('No');
  await undo();
  await vi.waitFor(() => expect(button('SUBMIT').disabled).toBe(false));
  tapTwice('SUBMIT');
  expect(await readMessage('Success')).toBe('Incident 1001 created.');
  // One request is the failed one, the other comes from the double tap.
  expect(await market.requests(reports)).toHaveLength(2);
  expect(setHash).toHaveBeenCalledExactlyOnceWith({ WORKSPACE_ID: 'INCIDENT_WS', incId: '1001' });
  vi.unstubAllGlobals();
});

// goOn runs while the message of success is still open. After leaveRecord, closing that message
// must not move the user to the new incident.
test.each([
  ['shows the new incident', () => {}, 1],
  ['leaves a user alone who has gone on', leaveRecord, 0],
])("a server's own form in a window reports a product too, and %s", async (_end, goOn, times) => {
  const market = await openMarket({}, 'buyer1');
  const setHash = vi.fn();
  replace(vq, 'HashManager', standIn({ setHash, getHashData: () => ({}) }));
  const form = await drawForm({ formId: 'RESPOND_FORM' });
  new vq.Window({ title: 'Report', items: form.getFormView() }).show();
  form.model.setValue('PRODUCT_ID', 'P9');
  await market.answer(reports, { json: { responseCode: 'SUCCESS', INCIDENT_ID: '7' } });
  // No product was loaded in this test, so the report takes PRODUCT_ID from the form itself.
  globalThis.productIncidentHandler(form);
  await untilTitles('Success');
  goOn();
  await readMessage('Success');
  expect(setHash).toHaveBeenCalledTimes(times);
  const [sent] = await market.requests(reports);
  expect(JSON.parse(sent?.fields.JSON_DATA ?? '').commentData).toMatchObject({ PRODUCT_ID: 'P9' });
});
