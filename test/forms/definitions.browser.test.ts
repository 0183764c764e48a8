/*
 * Checks how form definitions and their option lists reach a form from memory, from the device
 * cache or from the server. A first opening fetches the whole definition; later ones reuse it and
 * ask just for the data-driven lists, with cached or older lists to fall back on. The last tests
 * cover options that depend on other values and are requested for a single row. The registry and
 * the cache keep their content from test to test, so most tests work with a new form id. The
 * variable network stands for the state of the connection and is set back after each test.
 */
import '#modules/FORM_FRAMEWORK';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import type { FormDefinition } from '#forms/contract/definition';
import { type Opener, VFR } from '#forms/definitions/definitionRegistry';
import type { FormManager } from '#forms/manager/formManager';
import { FormModel } from '#forms/model/formModel';
import { metadataCache } from '#metadata/cache/metadataCache';
import { deviceStore } from '#metadata/store/deviceStore';
import { form, group, item, options, subForm } from '#server/builders/forms';
import '../bareBinding/forms/driver';
import { openMarket } from '../market/market';
import { replace } from '../replace';
import { standIn } from '../standIn';
import { newFormId, openForm, startForm, untilAnnounced } from '../suites/forms/stage';

const definitionRequest = { INPUT_ACTION: 'INIT_FORM_HEADER_ACTION' };
const reloadRequest = { INPUT_ACTION: 'GET_ADDITIONAL_DATA_ACTION' };
/**
 * Matches the fetch of a definition and the reload of its lists alike, so it counts both.
 */
const formRequest = { PAGE_CODE_TYPE: 'FDF_CODE' };

const oldCities = options({ PN: 'Pune' });
const newCities = options({ AG: 'Agra' });
/**
 * Both a definition and reloaded lists come in this wrapping.
 */
const answerWith = (HEADER_FORM_METADATA: object) => ({
  json: { response: { value: { HEADER_FORM_METADATA } } },
});

/**
 * Read anew at each call of getState, so a test can go offline halfway by assigning to it.
 */
let network = 'ACTIVE';
/**
 * Errors are silenced and can be checked, while info is merely watched and still writes.
 */
const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
const info = vi.spyOn(LOGGER, 'info');

const dialogs = () => [...document.querySelectorAll('dialog')];

beforeEach(() => replace(vq.env, 'network', standIn({ getState: () => network })));
afterEach(() => {
  network = 'ACTIVE';
  error.mockClear();
  for (const dialog of dialogs()) dialog.remove();
});

const cached = (type: string, id: string) =>
  new Promise<string>((resolve) => metadataCache.getMetaData(type, id, resolve));
/**
 * The cache may be written after the form has opened, so this tries again until there is JSON that
 * can be parsed.
 */
const untilCached = (type: string, id: string) =>
  vi.waitFor(async () => JSON.parse(await cached(type, id)));
const serverdatetime = '01/01/2020 08:00:00';
const putInCache = (type: string, id: string, value: unknown) =>
  new Promise((resolve) =>
    metadataCache.storeMetaData(type, { id, value, serverdatetime }, resolve),
  );
const syncTime = () => new Promise((resolve) => deviceStore.getSyncTime(resolve));

/**
 * The registry is a parameter so that a restarted one can be asked in the same way as the shared
 * one.
 */
const definitionOf = (formId: string, opener?: Opener, registry = VFR) =>
  new Promise<FormDefinition | undefined>((resolve) =>
    registry.getFormMetadata(formId, resolve, undefined, opener),
  );
const listsOf = async (formId: string, opener?: Opener) =>
  (await definitionOf(formId, opener))?.additionalData;

/** Returns a new registry, as a page has it after a reload. */
async function restartedRegistry(): Promise<typeof VFR> {
  // A browser keeps one module instance per address. The new query therefore makes it run the
  // module again, which gives a registry with nothing in memory, while the cache on the device
  // stays filled.
  const address = `/src/forms/definitions/definitionRegistry.ts?start=${newFormId()}`;
  return (await import(/* @vite-ignore */ address)).VFR;
}

test('the pickup form is fetched once; later openings reload only its cities, or do without', async () => {
  // Tests in other files also open this form.
  VFR.addFormDef('PICKUP_FORM', standIn(undefined));
  const market = await openMarket();
  const open = () => openForm({ formId: 'PICKUP_FORM' });
  const citiesOf = ({ formData }: FormManager) =>
    formData?.children?.find(({ itemId }) => itemId === 'CITY')?.addData;
  const cities = options({ PN: 'Pune', AG: 'Agra', KO: 'Kochi' });
  const actions = async () =>
    (await market.requests(formRequest)).map(({ fields }) => fields.INPUT_ACTION);
  const [fetched, reloaded] = [definitionRequest.INPUT_ACTION, reloadRequest.INPUT_ACTION];

  expect(citiesOf(await open())).toEqual(cities);
  expect(await actions()).toEqual([fetched]);

  // The second opening adds one reload and no fetch, and that reload names just the one item whose
  // list depends on data.
  expect(citiesOf(await open())).toEqual(cities);
  expect(await actions()).toEqual([fetched, reloaded]);
  expect((await market.requests(reloadRequest))[0]?.fields).toMatchObject({
    FORM_ID: 'PICKUP_FORM',
    ADD_DATA_ITEM_IDS: '{"FIELD_0":"CITY"}',
    ADD_DATA_ITEM_COUNT: '1',
    JSON_TO_HASH_MAP_SUPPORT_FLAG: 'ADD_DATA_ITEM_IDS',
  });

  // Both entries must be in the cache before the restart, or the new registry would have to fetch
  // the form again.
  await untilCached('FORM', 'PICKUP_FORM');
  await untilCached('FORM_ADD_DATA', 'PICKUP_FORM');
  const afterRestart = async () =>
    (await definitionOf('PICKUP_FORM', undefined, await restartedRegistry()))?.additionalData?.CITY;
  expect(await afterRestart()).toEqual(cities);
  // The third request is a reload, so the restarted registry took the definition itself from the
  // cache.
  expect(await actions()).toEqual([fetched, reloaded, reloaded]);

  network = 'INACTIVE';
  // Offline, neither the registry in use nor a restarted one sends anything: the count stays at
  // three.
  expect([citiesOf(await open()), await afterRestart()]).toEqual([cities, cities]);
  expect(await actions()).toHaveLength(3);

  network = 'ACTIVE';
  // Two openings at the same moment share one reload, so the count goes from three to four and not
  // to five.
  expect((await Promise.all([open(), open()])).map(citiesOf)).toEqual([cities, cities]);
  expect(await actions()).toHaveLength(4);

  await market.answer(reloadRequest, { status: 500, text: '' });
  // The shared reload fails for both, yet both get their cities from what is already there, and no
  // error is shown.
  expect((await Promise.all([open(), open()])).map(citiesOf)).toEqual([cities, cities]);
  expect(await actions()).toHaveLength(5);
  expect(dialogs()).toEqual([]);
  // The device has never synced, so the next sync must still request everything.
  expect(await syncTime()).toBe('');
});

describe('the first load', () => {
  test('brings the sub-forms too, and keeps each in full names under its own id', async () => {
    const inner = form(newFormId(), [item('STREET', 'TEXT')]);
    // Wrapped in a group, so sub-forms have to be found at any depth and not just among the direct
    // children.
    const middle = form(newFormId(), [group('SET', 'FIELD-SET', [subForm(inner)])]);
    const outer = form(newFormId(), [subForm(middle)]);
    const market = await openMarket({ forms: [outer, middle, inner] });
    const opened = await openForm({ formId: outer.id });
    expect(opened.findField('STREET')).toBeTruthy();
    // One request brings all three definitions; fetching them one by one would give three.
    expect(await market.requests(formRequest)).toHaveLength(1);
    for (const { id, definition } of [outer, middle, inner]) {
      expect(await untilCached('FORM', id)).toEqual(definition);
    }
  });

  test('carries the extra parameters, which may replace all but the piggyback mark', async () => {
    const market = await openMarket();
    // The caller's product name goes out as given, but its 'N' for the piggyback mark is overruled
    // by 'Y'.
    const extraParams = { orderNo: '7', PRODUCT_NAME: 'SHOP', __PIGGYBACKREQUEST: 'N' };
    await definitionOf(newFormId(), { extraParams });
    expect((await market.requests(definitionRequest))[0]?.fields).toMatchObject({
      ...extraParams,
      __FRAMEWORK_REQUEST: 'true',
      __PIGGYBACKREQUEST: 'Y',
    });
  });

  test.each([
    ['an answer without the form', answerWith([null, { f1: 'ANOTHER' }])],
    ['an answer that cannot be read', { json: { response: '{broken' } }],
    ['a failed request', { status: 500, text: '' }],
  ])('shows one error after %s, and the next opening asks again', async (_case, reply) => {
    const wanted = form(newFormId(), [item('A', 'TEXT')]);
    const market = await openMarket({ forms: [wanted] });
    await market.answer(definitionRequest, { ...reply, times: 1 });
    // Started without waiting, because this form never gets a definition and would never be
    // announced.
    const first = startForm({ formId: wanted.id });
    await market.untilRequested(definitionRequest);
    await market.untilAnswered();
    expect(dialogs().map(({ textContent }) => textContent)).toEqual([
      expect.stringContaining(VRB.getFWBundleValue('SYSERROR')),
    ]);
    await openForm({ formId: wanted.id });
    // The failure is not remembered, so the second opening succeeds, but it does not bring the
    // first form back to life.
    expect(first.formPanelRendered).toBe(false);
  });

  test('a definition in memory is handed over at once, as a copy', () => {
    const formId = newFormId();
    VFR.addFormDef(formId, { formId, children: [{ itemId: 'A' }], addDataDrivenItems: [] });
    // The handler removes a child from what it gets. The registry still has one child afterwards,
    // so callers may change their copy freely.
    const [scope, handler] = [{}, vi.fn((copy?: FormDefinition) => copy?.children?.pop())];
    VFR.getFormMetadata(formId, handler, scope);
    // Nothing is awaited before this check, so the handler must have run within the call itself.
    expect(handler.mock.contexts[0]).toBe(scope);
    expect(VFR.getFormDef(formId)?.children).toHaveLength(1);
  });
});

describe('a reload of option lists', () => {
  /** Opens a form for which the registry has older lists than the server. */
  async function openWithOldLists() {
    const dataDriven = { CITY: newCities };
    const served = form(newFormId(), [item('CITY', 'COMBO')], { dataDriven });
    const market = await openMarket({ forms: [served] });
    // CITY and PORT count as data-driven, FIXED does not, and the server has a newer list for CITY
    // alone. This lets the tests tell replaced, dropped and untouched lists apart.
    const additionalData = { CITY: oldCities, PORT: oldCities, FIXED: oldCities };
    const addDataDrivenItems = ['CITY', 'PORT'];
    VFR.addFormDef(served.id, { ...served.definition, additionalData, addDataDrivenItems });
    return { market, formId: served.id, additionalData };
  }

  test('replaces the data-driven lists only when it has come, also in drawn fields', async () => {
    const { market, formId, additionalData } = await openWithOldLists();
    const release = await market.hold(reloadRequest);
    const rePopulateAdditionaldata = vi.fn();
    const lists = listsOf(formId, { findField: () => ({ rePopulateAdditionaldata }) });
    await market.untilRequested(reloadRequest);
    // While the reload is under way the old lists stay in place, so an opening that fails has
    // something to fall back on.
    expect(VFR.getFormDef(formId)?.additionalData).toEqual(additionalData);
    await release();
    // PORT is data-driven but missing from the answer, so its old list goes; FIXED is not
    // data-driven and stays.
    expect(await lists).toEqual({ CITY: newCities, FIXED: oldCities });
    // findField offers a drawn field for whatever id it is asked, yet a single refill happens: the
    // one for the list that came.
    expect(rePopulateAdditionaldata.mock.calls).toEqual([[newCities]]);
  });

  test.each([
    ['fails', { status: 500, text: '' }],
    ['is refused', { json: { TRANSACTION_ERROR: 'Busy' } }],
    ['brings no value', { json: { response: {} } }],
  ])('that %s answers with the old lists, or with cached ones', async (_case, reply) => {
    const { market, formId, additionalData } = await openWithOldLists();
    await market.answer(reloadRequest, reply);
    expect(await listsOf(formId)).toEqual(additionalData);
    await putInCache('FORM_ADD_DATA', formId, { additionalData: { PORT: newCities } });
    // Cached lists take the place of all data-driven ones, so CITY goes and PORT is new, while
    // FIXED still comes from memory.
    expect(await listsOf(formId)).toEqual({ PORT: newCities, FIXED: oldCities });
    // A failed reload does not stop the next opening from trying again.
    expect(await market.requests(reloadRequest)).toHaveLength(2);
    expect(dialogs()).toEqual([]);
  });

  test('is sent offline too when the cached lists cannot be read', async () => {
    const { formId } = await openWithOldLists();
    // Stored as text that is not valid JSON, so reading it back throws a SyntaxError, which is
    // logged and not passed on.
    await putInCache('FORM_ADD_DATA', formId, '{broken');
    network = 'INACTIVE';
    // With no readable cache, a request is the remaining way to current lists, so it is sent
    // although the network counts as inactive.
    expect((await listsOf(formId))?.CITY).toEqual(newCities);
    expect(error.mock.calls).toEqual([
      ['Error while fetching Form cached data', expect.any(SyntaxError)],
    ]);
  });

  test('is not shared by openings with different parameters', async () => {
    const { market, formId } = await openWithOldLists();
    const forGoa = answerWith({ a3: { CITY: [{ r7: 'PJ', r8: 'Panaji' }] } });
    // Applies to STATE 'GA' alone; the opening for 'UP' gets the normal list. If they shared one
    // reload, both would show the same cities.
    await market.answer({ ...reloadRequest, STATE: 'GA' }, forGoa);
    const lists = ['GA', 'UP'].map((STATE) => listsOf(formId, { extraParams: { STATE } }));
    expect(await Promise.all(lists)).toMatchObject([
      { CITY: options({ PJ: 'Panaji' }) },
      { CITY: newCities },
    ]);
  });

  test('loses no open form when another one is closed or its caller throws', async () => {
    const { market, formId } = await openWithOldLists();
    const release = await market.hold(reloadRequest);
    // First in line for the shared answer, so its error would keep the lists from the forms behind
    // it if it were not contained.
    VFR.getFormMetadata(formId, () => {
      throw new Error('A faulty caller');
    });
    const [closed, waiting] = [startForm({ formId }), startForm({ formId })];
    await market.untilRequested(reloadRequest);
    // Destroyed while the reload is held: it must not be drawn later, nor take the request away
    // from the form that still waits.
    closed.destroy();
    const later = startForm({ formId });
    // The opening after the close leads to a second request, and both must be under way before the
    // answers are released.
    await market.untilRequested(reloadRequest, 2);
    await release();
    await Promise.all([waiting, later].map(untilAnnounced));
    expect(closed.formPanelRendered).toBe(false);
  });
});

test('filtered options come for each item that has some, and are not kept', async () => {
  const by = 'STATE';
  // For 'MH' the server has options for CITY but none for PORT, which is why a single callback is
  // expected below.
  const filtered = {
    CITY: { by, options: { MH: options({ PN: 'Pune', NG: 'Nagpur' }) } },
    PORT: { by, options: {} },
  };
  const served = form(newFormId(), [], { filtered });
  const market = await openMarket({ forms: [served] });
  const [scope, callback] = [{}, vi.fn()];
  VFR.addDataItemAjax(served.id, [{ STATE: 'MH' }], 2, callback, scope);
  await market.untilAnswered();
  // Keys and texts come as two arrays with matching positions: 'PN' belongs to 'Pune', 'NG' to
  // 'Nagpur'.
  const lists = { keyArrray: ['PN', 'NG'], valArrray: ['Pune', 'Nagpur'] };
  expect(callback.mock.calls).toEqual([
    [{ ...lists, item_Id: 'CITY', formId: served.id, index: 2 }],
  ]);
  expect(callback.mock.contexts[0]).toBe(scope);
  // Asking for options of a form must not leave a definition behind, or a later opening would take
  // it for the complete one.
  expect(VFR.getFormDef(served.id)).toBeUndefined();
});

test('an old answer does not replace newer options, but those of other rows still come', async () => {
  const byState = { MH: options({ PN: 'Pune' }), KA: [] };
  const served = form(newFormId(), [], { filtered: { CITY: { by: 'STATE', options: byState } } });
  const market = await openMarket({ forms: [served] });
  const callback = vi.fn();
  const ask = (state: string, index: number) =>
    VFR.addDataItemAjax(served.id, [{ STATE: state }], index, callback);
  // Requests are told apart by the values they ask for, so the old ones can be held while the
  // newer one is answered.
  const old = { ITEMS_VALUE_LIST: JSON.stringify([{ STATE: 'MH' }]) };
  const release = await market.hold(old);
  for (const index of [0, 1]) ask('MH', index);
  await market.untilRequested(old, 2);
  // Row 0 asks again with another state, which makes its held request outdated; row 1 still waits
  // for its own.
  ask('KA', 0);
  await market.untilRequested({ ITEMS_VALUE_LIST: JSON.stringify([{ STATE: 'KA' }]) });
  // The list for 'KA' is empty and brings no callback, so this log entry is the sign that its
  // answer has been handled.
  await vi.waitFor(() => expect(info).toHaveBeenCalledWith('CITY'));
  await release();
  await market.untilAnswered();
  expect(callback.mock.calls.map(([{ index }]) => index)).toEqual([1]);
});

test('options that come late are for the row that asked, although rows before it have been removed', async () => {
  const byState = { MH: options({ PN: 'Pune' }), KA: options({ BL: 'Bengaluru' }) };
  const served = form(newFormId(), [], { filtered: { CITY: { by: 'STATE', options: byState } } });
  const market = await openMarket({ forms: [served] });
  // The model is what the registry needs from a manager here: it records which rows have been
  // removed since a request went out.
  const manager = { model: new FormModel() };
  const callback = vi.fn();
  const ask = (state: string, index: number) =>
    VFR.addDataItemAjax(served.id, [{ STATE: state }], index, callback, manager);
  const old = { ITEMS_VALUE_LIST: JSON.stringify([{ STATE: 'MH' }]) };
  const release = await market.hold(old);
  for (const index of [0, 1, 2, 3]) ask('MH', index);
  await market.untilRequested(old, 4);
  // Rows 0, 2 and 3 remain and become 0, 1 and 2. The next request for row 2 thus comes from the
  // former row 3 and outdates its first one.
  manager.model.noteRemovedRow(served.id, 1);
  ask('KA', 2);
  await expect.poll(() => callback.mock.calls).toHaveLength(1);
  // Now the former row 2 moves from 1 to 0. Of the four held answers, those for the former rows 0
  // and 1 have no row left and that for 3 is outdated, so one callback remains, for index 0.
  manager.model.noteRemovedRow(served.id, 0);
  await release();
  await market.untilAnswered();
  const taken = callback.mock.calls.map(([{ keyArrray, index }]) => [keyArrray[0], index]);
  expect(taken).toEqual([
    ['BL', 2],
    ['PN', 0],
  ]);
});
