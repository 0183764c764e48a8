/*
 * Presses the diary's Save and Submit buttons through their registered click handler and checks
 * the requests, the dialogs and the changes that remain. openDiary puts two changed rows into the
 * shared changes model and gives serviceStore the same ids. The tests set up the market's replies
 * before a press, then call untilFree, which takes the absence of aria-disabled elements as the
 * end of the work. The choice object stands in for the form above the table, so its mock calls
 * show which reload a press has led to.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { Lifetime } from '#core/components/lifetime';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { clearModel } from '#marketplace/services/grid/sentChanges';
import { setShownWeek } from '#marketplace/services/logDiary/selection/reload';
import { changesOf } from '#marketplace/services/logDiary/table/changes';
import '#marketplace/services/logDiary/table/tableHandlers';
import { serviceStore } from '#marketplace/services/serviceStore';
import { watchDialogs } from '../market/dialogs';
import { openMarket } from '../market/market';

const aggregate_cycle_id = '191124';
const sellersSave = { LOG_API: 'UPDATE_SERVICE_LOGSHEET_SELLER_DATA' };
const consigneesSave = { LOG_API: 'UPDATE_SERVICE_AGGREGATE_CYCLE_CONSIGNEE_APPROVED_DATA' };
const submission = { CONSUMABLE_API: 'SUBMIT_SELLER_AGGREGATE_CYCLE' };
const failure = { title: 'Error', message: 'Error while updating Service Logs' };

const changedRow = ($hours = '6') => ({
  $hours,
  isActive: true,
  seller_comments: '',
  dataModified: true,
});

/** The form with the chosen week, which is above the table and reloads it. */
const choice = {
  reloadRows: vi.fn(async () => {}),
  reloadCycles: vi.fn(async () => {}),
  tellFailure: vi.fn(),
  showChoice: vi.fn(),
};

// All tests share the choice mocks, so their call counts are cleared last, after setShownWeek, and
// each test counts from zero. Clearing keeps the mocks' implementations.
beforeEach(() => {
  serviceStore.AggCycleActive = aggregate_cycle_id;
  setShownWeek(choice, new Lifetime());
  vi.clearAllMocks();
});

/** Opens a diary with two rows, which have both been changed, and returns its buttons. */
async function openDiary(widgetId = 'LOG_DIARY') {
  const isSeller = widgetId === 'LOG_DIARY';
  const now = '2026-03-10T12:00:00+05:30';
  const market = await openMarket({ now }, isSeller ? 'seller1' : 'consignee1');
  document.body.innerHTML = `<div data-widgetid="${widgetId}">
    <a data-item-type="BBAR_left_button">Save</a><a data-item-type="BBAR_left_button">Submit</a>
  </div>`;
  const app = new Lifetime();
  onTestFinished(() => app.end());
  // The handler runs with the lifetime as its this, so ending app also ends what a press has left
  // open.
  const press = (buttonId: string) =>
    VWEH.getHandler(widgetId, VWEC.BBAR_BUTTON_CLICK)?.call(app, buttonId);
  const changes = changesOf(isSeller ? 'Seller' : 'Consignee');
  // Later files would be asked about the changes before they leave the page.
  onTestFinished(() => clearModel(changes));
  // The rows are assigned into the model that changesOf returns, since the handlers read that same
  // object; a new object would go unnoticed.
  Object.assign(changes, { 191124002: changedRow(), 191124003: changedRow() });
  serviceStore.LOG_CYCLES_DATA = Object.keys(changes).map((service_log_id) => ({ service_log_id }));
  return {
    market,
    changes,
    dialogs: watchDialogs(),
    save: () => press('SUBMIT_SRVC_BBTN'),
    submit: () => press('FINAL_SUBMIT_SRVC_BBTN'),
    leave: () => app.end(),
    /** Waits until the buttons work again. */
    untilFree: () => vi.waitFor(() => expect(document.querySelector('[aria-disabled]')).toBeNull()),
  };
}

const answered = (record: object) => ({
  json: { response: { value: { ALL_RECORDS: [record] } } },
});

it('a hurried user saves once, and what changes meanwhile waits for the next save', async () => {
  const { market, changes, dialogs, save, submit, untilFree } = await openDiary();
  const reply = answered({ responseCode: 'SUCCESS', message: '<b>' });
  // The reply is held back so that the second save, the submission and the edit of a row all
  // happen while the first save is under way.
  const letGo = await market.hold(sellersSave, reply);
  save();
  save();
  submit();
  await market.untilRequested(sellersSave);
  changes[191124003] = changedRow('7');
  await letGo();
  await untilFree();
  expect(await market.requests(sellersSave)).toHaveLength(1);
  // Row 191124002 was saved as it stood and is gone. Row 191124003 was sent with 6 hours but holds
  // 7 by the time the reply comes, so it stays.
  expect(changes).toEqual({ 191124003: changedRow('7') });
  expect(dialogs).toMatchObject([{ title: 'Success', message: '<b>' }]);
  expect(choice.reloadRows).toHaveBeenCalledOnce();
});

it.each([
  ['LOG_DIARY', sellersSave, { drop: true }, failure.message],
  ['CONSIGNEE_LOG_DIARY', consigneesSave, { drop: true }, 'Error while updating Comments'],
  ['CONSIGNEE_LOG_DIARY', consigneesSave, answered({ responseCode: 'PARTIAL' }), failure.message],
])('after a failed save %s keeps the changes', async (widgetId, request, reply, message) => {
  const { market, changes, dialogs, save, untilFree } = await openDiary(widgetId);
  const undo = await market.answer(request, reply);
  save();
  await untilFree();
  expect(dialogs).toMatchObject([{ title: 'Error', message }]);
  expect(Object.keys(changes)).toEqual(['191124002', '191124003']);
  // A dropped connection leaves the weeks as they are, whereas a reply of PARTIAL loads them anew
  // once.
  expect(choice.reloadCycles).toHaveBeenCalledTimes('drop' in reply ? 0 : 1);
  await undo();
  save();
  await untilFree();
  const [first, second] = await market.requests(request);
  expect(second?.fields).toEqual(first?.fields);
});

it('a week that was closed elsewhere does not hold up the save of another', async () => {
  const { market, changes, dialogs, save, untilFree } = await openDiary();
  // The id starts with 191121 instead of 191124, so this row belongs to another week. The two
  // weeks go out as two requests, and the row of the first stays in the model.
  changes[191121001] = changedRow();
  save();
  await untilFree();
  expect(dialogs).toMatchObject([{ message: 'Service Log updated successfully' }]);
  expect(changes).toEqual({ 191121001: changedRow() });
  expect(await market.requests(sellersSave)).toHaveLength(2);
});

it('a submission saves the changes first, and only if the user confirms it', async () => {
  const { market, changes, dialogs, submit, untilFree } = await openDiary();
  // The second press must not open a second dialog: toMatchObject also compares the length of the
  // list.
  submit();
  submit();
  expect(dialogs).toMatchObject([{ title: 'Acknowledgment', modalId: 'logDiaryModal' }]);
  // Taking the dialog off the list lets the next expectation start from an empty one. Declining
  // has to free the buttons too, or the next press would do nothing.
  dialogs.pop()?.noHandler?.();
  await untilFree();

  const undo = await market.answer(sellersSave, answered({ responseCode: 'FAIL' }));
  submit();
  dialogs.pop()?.yesHandler?.();
  await untilFree();
  expect(dialogs.splice(0)).toMatchObject([failure]);
  expect(await market.requests(submission)).toEqual([]);
  // The week may have been closed elsewhere, and the reload of the weeks shows that.
  expect(choice.reloadCycles).toHaveBeenCalledOnce();
  choice.reloadCycles.mockClear();
  await undo();

  submit();
  // The submission is for the week on the screen when the user has confirmed it.
  serviceStore.AggCycleActive = '191123';
  dialogs.pop()?.yesHandler?.();
  await untilFree();
  expect(dialogs).toMatchObject([{ message: 'Service Log updated successfully' }]);
  expect(changes).toEqual({});
  expect(await market.requests(sellersSave)).toHaveLength(2);
  // The store names 191123 by the time yesHandler runs, yet the request must carry 191124, the
  // week that was active when the button was pressed.
  expect(await market.requests({ ...submission, aggregate_cycle_id })).toHaveLength(1);
  expect(choice.reloadCycles).toHaveBeenCalledOnce();
  // The next week is chosen far above the button, once the user has read the message.
  expect(choice.showChoice).not.toHaveBeenCalled();
  dialogs.pop()?.okHandler?.();
  expect(choice.showChoice).toHaveBeenCalledOnce();
});

it('who leaves the screen has submitted nothing', async () => {
  const { market, dialogs, submit, leave, untilFree } = await openDiary();
  submit();
  expect(dialogs).toHaveLength(1);
  // Neither handler of the dialog is called here, so the end of the lifetime alone must free the
  // buttons.
  leave();
  await untilFree();
  expect(await market.requests(sellersSave)).toEqual([]);
});
