/*
 * Runs the form above the diary table, in which a service and a consignee lead to a billing cycle,
 * then to a week and its rows. openDiary builds that form from a real order record and puts a spy
 * in place of the table widget. The spy returns the active week on each refresh, so untilShown can
 * wait for a given week and the tests can tell which weeks the table was shown. The form's model,
 * serviceStore and the market's request log are then compared, also for late, failed and refused
 * answers.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import { orderDetails } from '#marketplace/orders/record/orderDetails';
import type { OrderRecord } from '#marketplace/orders/record/orderRecord';
import { askView } from '#marketplace/orders/requests/requests';
import '#marketplace/services/logDiary/selection/diaryListener';
import { DynamicFormController } from '#marketplace/services/formBuilder/controller';
import { formMetadataModel } from '#marketplace/services/formBuilder/formMetadataModel';
import { consigneeChoices, serviceChoices } from '#marketplace/services/logDiary/selection/choices';
import type { LogDiaryListener } from '#marketplace/services/logDiary/selection/diaryListener';
import {
  logSheetServices,
  offerInConfig,
} from '#marketplace/services/logDiary/selection/logSheetConfig';
import { LogSheetManager } from '#marketplace/services/logDiary/selection/logSheetManager';
import { reloadCycles, reloadRows } from '#marketplace/services/logDiary/selection/reload';
import { serviceStore } from '#marketplace/services/serviceStore';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { widgets } from '#workspace/widgets/widgets';
import { watchDialogs } from '../market/dialogs';
import { openMarket } from '../market/market';
import { replace } from '../replace';
import { untilAnnounced } from '../suites/forms/stage';
import { phone } from '../suites/phone/forms/driver';

/**
 * The ids nest: service 191 has billing cycle 19112, which holds week 191124, and 19111 holds
 * 191111. A week's id can therefore be told from the start of its rows' ids.
 */
const rowsOf = (aggregate_cycle_id: string) => ({ LOG_API: 'GET_LOG_CYCLES', aggregate_cycle_id });
const thirdWeek = '191123';
const fourthWeek = '191124';

it('server scripts find the parts of the form builder', () => {
  const { dfm } = vq as unknown as { dfm: object };
  expect(dfm).toEqual({ controller: DynamicFormController, formMetadataModel, formDesigner: {} });
});

/** Opens the diary of CN-2026-0019 for the cleaning, or for another service. */
async function openDiary(userName = 'seller1', change: (order: OrderRecord) => void = () => {}) {
  const market = await openMarket({ now: '2026-03-10T12:00:00+05:30' }, userName);
  const dialogs = watchDialogs();
  const workspaceId = userName === 'seller1' ? 'LOG_DIARY_WS' : 'CONSIGNEE_LOG_DIARY_WS';
  const current = vi.spyOn(workspaceMetadata, 'getCurrentWorkspaceId').mockReturnValue(workspaceId);
  // The week is read at the moment of the call, so the mock's results keep a history of weeks even
  // though serviceStore goes on changing.
  const refresh = vi.fn(() => serviceStore.AggCycleActive);
  const getWidget = vi.spyOn(widgets, 'getWidget').mockReturnValue({ refresh } as never);
  onTestFinished(() => {
    current.mockRestore();
    getWidget.mockRestore();
  });

  const order = (await askView(
    'ORDER_SUM_FULL_VIEW',
    {},
    { orderNo: 'CN-2026-0019' },
  )) as OrderRecord;
  orderDetails.assignOrderDetails(order);
  // The change has to come before the choices are built from the order further down, or the lists
  // would not show it.
  change(order);
  Object.assign(serviceStore, {
    SELECTED_ORDER: order,
    SELECTED_ORDER_ITEM_ID: '191',
    SELECTED_CONSIGNEE_ID: 'U1',
  });
  offerInConfig('Services_DDL', serviceChoices(order));
  offerInConfig('Consignee_Name', consigneeChoices(order.consignees ?? []));
  // The values passed here preselect service 191 and consignee U1, which starts the loading
  // without any click.
  const form = new LogSheetManager().getFM({ Services_DDL: '191', Consignee_Name: 'U1' });
  document.body.append(form.getFormView());
  onTestFinished(() => form.destroy());
  await untilAnnounced(form);

  return {
    market,
    dialogs,
    refresh,
    form,
    listener: form.listenerScope as LogDiaryListener,
    held: (itemId: string) => form.model.getValue(itemId),
    choose: (itemId: string, key: string) =>
      userEvent.selectOptions(phone.field(form, itemId).control(), key),
    /** Waits until the table has been told to show this week. */
    untilShown: (week: string) => vi.waitFor(() => expect(refresh).toHaveLastReturnedWith(week)),
  };
}

it('draws a form that has been built item by item', async () => {
  await openMarket();
  // So far no other form has been built whose id this one could take over.
  const builder = new DynamicFormController();
  builder.initializeFM({});
  builder.addItem('TEXT', { itemId: 'CITY', plainLbl: 'City' });
  builder.addItem('TEXT', { itemId: 'PIN', plainLbl: 'PIN code' });
  // Both forms come from the same builder, but the values of one must not leak into the other: the
  // first has Pune as its city and the second has none.
  const [first, second] = [builder.getFM({ CITY: 'Pune' }), builder.getFM()];
  expect(first.formId).toMatch(/^FORM_[0-9A-Z]+$/);
  expect([first, second].map(({ model }) => model.getValue('CITY'))).toEqual(['Pune', undefined]);

  const host = document.createElement('div');
  document.body.append(host);
  builder.drawFM({ containerId: host });
  await vi.waitFor(() => expect(host.textContent).toMatch(/City\s*PIN code/));
  // The builder keeps a form of its own in fm besides the two that getFM returned, so three are
  // destroyed.
  for (const form of [first, second, builder.fm]) form?.destroy();
});

it('goes from the service to the rows of the first week, and on with each choice', async () => {
  const { market, refresh, held, choose, untilShown } = await openDiary();
  await untilShown(fourthWeek);
  // The service, the billing cycle and the week are settled one after another, but the table is
  // refreshed once, when the rows are there.
  expect(refresh).toHaveBeenCalledOnce();
  expect(held('Billing_Cycle')).toBe('19112');
  expect(held('Aggregation_Cycle')).toBe(fourthWeek);
  expect(await market.requests(rowsOf(fourthWeek))).toMatchObject([
    { fields: { start: '0', noOfRecords: '500' } },
  ]);

  // Choosing another billing cycle moves on to its week 191111 by itself, and the store takes over
  // that week's status, amount and clauses.
  await choose('Billing_Cycle', '19111');
  await untilShown('191111');
  expect(serviceStore).toMatchObject({
    AggCycleActiveStatus: 'CONSIGNEE_APPROVED',
    sla_total_amount: '500.00',
    sla_clauses: [{ id: 'LATE' }, { id: 'SHORT' }],
  });
  expect(serviceStore.LOG_CYCLES_DATA).toHaveLength(7);
});

it('asks anew for a draft that is chosen, since the seller may have submitted it meanwhile', async () => {
  const { market, held, choose, untilShown } = await openDiary('consignee1');
  await untilShown(thirdWeek);
  const weeks = { LOG_API: 'GET_AGGREGATE_CYCLES' };
  // Opening asks for the weeks once. Choosing 191124 asks a second time, and going back to 191123
  // does not, so the count is 2 in both rounds.
  for (const week of [fourthWeek, thirdWeek]) {
    await choose('Aggregation_Cycle', week);
    await untilShown(week);
    expect(held('Aggregation_Cycle')).toBe(week);
    expect(await market.requests(weeks)).toHaveLength(2);
  }
});

it('shows the week that was chosen last, whatever answer comes last', async () => {
  const { market, refresh, choose, untilShown } = await openDiary();
  await untilShown(fourthWeek);
  // With the rows of 191123 held back, the user can return to 191124 before they arrive, and the
  // outdated answer becomes the last one.
  const letGo = await market.hold(rowsOf(thirdWeek));
  await choose('Aggregation_Cycle', thirdWeek);
  await market.untilRequested(rowsOf(thirdWeek));
  await choose('Aggregation_Cycle', fourthWeek);
  await vi.waitFor(() => expect(refresh).toHaveBeenCalledTimes(2));
  await letGo();
  await market.untilAnswered();
  // Two refreshes, both for 191124: the late answer for 191123 has neither refreshed the table
  // nor, as the next line shows, replaced the rows.
  expect(refresh.mock.results.map(({ value }) => value)).toEqual([fourthWeek, fourthWeek]);
  expect(serviceStore.LOG_CYCLES_DATA?.[0]?.service_log_id).toMatch(fourthWeek);
});

it('shows the week that a script has loaded, and of several the last', async () => {
  const { market, form, listener, refresh, held, untilShown } = await openDiary();
  await untilShown(fourthWeek);
  const earlierMonth = '19111';
  // Each entry pairs a call that a script may make on the listener with the week that must be on
  // show afterwards. The order matters, since each load starts from the week that the one before
  // has left: 191111, 191124, 191123 and 191124 again.
  const loads: [week: string, load: () => unknown][] = [
    ['191111', () => listener.updateAggregateCycles(form, earlierMonth)],
    [fourthWeek, () => listener.updateBillingCycles(form, '191', 'U1')],
    [thirdWeek, () => listener.getLogCyclesData(thirdWeek)],
    [
      fourthWeek,
      () => {
        form.model.setValue('Aggregation_Cycle', fourthWeek);
        void listener.viewLogs(form);
      },
    ],
  ];
  for (const [week, load] of loads) {
    load();
    await untilShown(week);
    expect(held('Aggregation_Cycle')).toBe(week);
    expect(serviceStore.LOG_CYCLES_DATA?.[0]?.service_log_id).toMatch(week);
    // The active status has to follow the week as well, so it is compared with the entry of that
    // week in aggregateCycles.
    expect(serviceStore.AggCycleActiveStatus).toBe(serviceStore.aggregateCycles?.[week]?.wfStatus);
  }

  // Clearing also empties the recorded results, so the single refresh expected below belongs to
  // the two loads that follow.
  refresh.mockClear();
  form.model.setValue('Aggregation_Cycle', thirdWeek);
  // Neither load is awaited, so they overlap. The second one wins, and week 191123 never reaches
  // the table.
  void listener.viewLogs(form);
  void listener.updateAggregateCycles(form, earlierMonth);
  await untilShown('191111');
  await market.untilAnswered();
  expect(refresh).toHaveBeenCalledOnce();
  expect([held('Billing_Cycle'), held('Aggregation_Cycle')]).toEqual([earlierMonth, '191111']);
});

it('shows the rows of a long week, also if its last page fails', async () => {
  const { market, choose, untilShown } = await openDiary();
  await untilShown(fourthWeek);
  // With pages of 500 rows, 502 rows need two requests: the first brings ids 0 to 499 and the
  // second ids 500 and 501. Each row is itself a JSON string within the reply.
  const texts = Array.from({ length: 502 }, (_, id) => JSON.stringify({ service_log_id: id }));
  const answerPage = (start: number) => {
    const record = { responseCode: 'SUCCESS', data: texts.slice(start, start + 500) };
    const json = { response: { value: { ALL_RECORDS: [record] } } };
    return market.answer({ LOG_API: 'GET_LOG_CYCLES', start: String(start) }, { json });
  };
  await answerPage(0);
  await answerPage(500);
  await choose('Aggregation_Cycle', thirdWeek);
  await untilShown(thirdWeek);
  const shown = () => [serviceStore.LOG_CYCLES_DATA?.length, serviceStore.lacksRows];
  expect(shown()).toEqual([502, false]);

  // The failing page is met twice. A reload of the week on show keeps its 502 rows, as they are
  // better than a partial list. A newly chosen week has nothing to fall back on, so it shows 500
  // rows and sets lacksRows.
  await market.answer({ LOG_API: 'GET_LOG_CYCLES', start: '500' }, { drop: true });
  await reloadRows();
  expect(shown()).toEqual([502, false]);
  await choose('Aggregation_Cycle', fourthWeek);
  await untilShown(fourthWeek);
  expect(shown()).toEqual([500, true]);
  // Once the second page answers again, a plain reload completes the rows and takes lacksRows
  // back.
  await answerPage(500);
  await reloadRows();
  expect(shown()).toEqual([502, false]);
});

it('keeps the chosen week when the weeks are loaded anew, also if that fails', async () => {
  const { market, dialogs, held, choose, untilShown } = await openDiary();
  await untilShown(fourthWeek);
  await choose('Aggregation_Cycle', thirdWeek);
  await untilShown(thirdWeek);
  await reloadCycles();
  await reloadRows();
  expect(await market.requests({ LOG_API: 'GET_AGGREGATE_CYCLES' })).toHaveLength(2);
  // The rows of 191123 are asked for three times over the choice and the two reloads, while the
  // weeks are asked for twice, at the opening and by reloadCycles.
  expect(await market.requests(rowsOf(thirdWeek))).toHaveLength(3);
  expect(dialogs).toEqual([]);

  // With both requests failing, the chosen week and its 7 rows must stay as they were instead of
  // being emptied.
  await market.answer({ LOG_API: 'GET_AGGREGATE_CYCLES' }, { drop: true });
  await market.answer({ LOG_API: 'GET_LOG_CYCLES' }, { drop: true });
  await reloadCycles();
  await reloadRows();
  expect(held('Aggregation_Cycle')).toBe(thirdWeek);
  expect(serviceStore.LOG_CYCLES_DATA).toHaveLength(7);
});

it('asks for the consignee of a service that several receive, and for its resources', async () => {
  // The added consignee is a copy of the first with another id and name. With two of them the form
  // cannot settle on one when the service changes.
  const { market, held, choose, untilShown } = await openDiary('seller1', ({ consignees }) => {
    const other = { ...consignees?.[0], qev_user_id: 'U2', shipping_address: { name: 'Other' } };
    consignees?.push(other);
  });
  await untilShown(fourthWeek);
  const launch = vi.fn();
  // The real launch would open another workspace, so a mock takes its place and records what was
  // asked for.
  replace(vq, 'launch', launch);
  await choose('Services_DDL', '192');
  await untilShown('');
  const ids = ['Consignee_Name', 'Location', 'Billing_Cycle', 'Aggregation_Cycle'];
  // Lists without a choice hold -1, while the plain text of the location is empty. The rows of the
  // previous service must go at the same moment, or they would seem to belong to the new one.
  expect(ids.map(held)).toEqual(['-1', '', '-1', '-1']);
  expect(serviceStore.LOG_CYCLES_DATA).toEqual([]);

  await choose('Consignee_Name', 'U1');
  await vi.waitFor(() => expect(launch).toHaveBeenCalledOnce());
  expect(launch.mock.calls[0]).toMatchObject([{ workspaceId: 'CONSUMABLE_IDENTITY_WS' }]);
  expect(held('Location')).toBe('Nagpur');
  expect(serviceStore).toMatchObject({
    SELECTED_ORDER_ITEM_ID: '192',
    SELECTED_CONSIGNEE_ID: 'U1',
  });
  // That one request dates from the opening with service 191. Service 192 has led to the launched
  // workspace instead of to billing cycles.
  expect(await market.requests({ LOG_API: 'GET_BILLING_CYCLES' })).toHaveLength(1);
});

it("shows the server's refusal, and no rows", async () => {
  const { market, dialogs, choose, untilShown } = await openDiary();
  await untilShown(fourthWeek);
  const refusal = { responseCode: 'fail', message: '<b>No weeks</b>' };
  const json = { response: { value: { ALL_RECORDS: [refusal] } } };
  await market.answer({ LOG_API: 'GET_AGGREGATE_CYCLES' }, { json });
  await choose('Billing_Cycle', '19111');
  // An empty week means that the table was refreshed with nothing to show, so the rows of 191124
  // do not linger below the refusal.
  await untilShown('');
  expect(dialogs).toMatchObject([{ title: 'Error', message: '<b>No weeks</b>' }]);
  expect(serviceStore.LOG_CYCLES_DATA).toEqual([]);
});

it("asks on the consignee's behalf", async () => {
  const { market, untilShown } = await openDiary('consignee1');
  await untilShown(thirdWeek);
  const [weeks] = await market.requests({ LOG_API: 'GET_AGGREGATE_CYCLES' });
  const [rows] = await market.requests(rowsOf(thirdWeek));
  expect(weeks?.fields.consumer).toBe('consignee');
  // The seller's request for rows has a start and is paged; the consignee's carries no such field.
  expect(rows?.fields).not.toHaveProperty('start');
});

it('may ask for what is recorded of a service, and draws each form anew', async () => {
  await openMarket();
  const parameter = (name: string, data_type: string) => ({
    data_type,
    variable_name: `$${name}`,
    display_name: name,
  });
  const log_sheet_params = {
    plates: parameter('plates', 'number'),
    clean: parameter('clean', 'boolean'),
    done: parameter('done', 'boolean'),
    place: parameter('place', 'location'),
  };
  // The manager takes its extra items from this shared response, so the test has to remove it
  // again or later forms would be given them too.
  logSheetServices.logSheetResponse = { specifications: { log_sheet_params } };
  onTestFinished(() => {
    logSheetServices.logSheetResponse = undefined;
  });
  const items = () => formMetadataModel.getFormMetadataModel()?.children ?? [];
  new LogSheetManager().prepareLogSheetItems();
  // The form has nine items of its own, and those for the parameters come after them in the order
  // of the response. A parameter becomes an item whose id is its name with d$ in front.
  const [plates, clean, done, place] = items().slice(9);
  expect(plates).toMatchObject({ itemId: 'd$plates', itemType: 'TEXT', vType: 'NUMBER' });
  expect(clean).toMatchObject({ itemId: 'd$clean', itemType: 'CHECKBOX', rawKeys: ['Y'] });
  // Each checkbox needs its own array of keys, since a change to a shared one would show up in the
  // other.
  expect(clean?.rawKeys).not.toBe(done?.rawKeys);
  expect(place).toMatchObject({ itemId: 'd$place', itemType: 'TEXT', plainLbl: 'place' });
  // Creating a manager is enough to rebuild the shared metadata, which drops the four added items
  // and leaves nine.
  new LogSheetManager();
  expect(items()).toHaveLength(9);
});
