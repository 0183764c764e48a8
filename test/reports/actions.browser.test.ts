/*
 * Presses the buttons of the report definition form, through their handlers or through
 * ReportActions, and checks what the server is sent, what the dialogs say and which topics are
 * published. The tests open the form with openDefinition, directly or through openSchedule, and
 * then work through the dialogs in order with confirm. An answer that differs from the sample
 * server's own is set or held before the press, because the press sends the request. The published
 * topics gather in one array, so their order counts, and a test empties it where a new phase
 * begins.
 */
import { expect, it, vi } from 'vitest';
import { lostAnswerText } from '#core/server/lostAnswer';
import { hasUnsentInput } from '#forms/submission/unsentInput';
import { ReportActions } from '#reports/infoReports/actions/reportActions';
import { statusMessage } from '#reports/infoReports/apps/statusMessage';
import { confirm, input, openDefinition, pressInWindow } from './fixtures';

/**
 * The values have to equal those in the topics module, since openDefinition records each
 * publication under its topic's value.
 */
const [tree, list, leave] = [
  'refreshAvailableReports',
  'refreshGeneratedReports',
  'loadReportEmptyApp',
];
/**
 * Saves, runs, deletions and schedules all carry this field, so one pattern can hold, answer or
 * count them.
 */
const reportRequest = { PAGE_CODE_TYPE: 'RDF_CODE' };
const saved = 'The report was saved.';

// The last two columns are the topics published before and after the user's OK. A run refreshes
// the list of generated reports as soon as the answer is there, while leaving the form waits for
// the OK in all three rows.
it.each([
  ['saveReportDefinition', saved, [], [leave, tree]],
  ['runReportDefinition', 'The report was started.', [list], [leave]],
  ['saveRunreportDefinition', 'The report was saved and started.', [tree, list], [leave]],
] as const)('%s sends once, and publishes after the answer', async (name, text, early, late) => {
  const { market, form, buttons, published } = await openDefinition();
  const release = await market.hold(reportRequest);
  buttons[name](form);
  // The first request is still held here, so this second press must be ignored. The count of one
  // request at the end proves it.
  buttons.saveReportDefinition(form);
  await market.untilRequested(reportRequest);
  expect(published).toEqual([]);
  await release();
  await market.untilAnswered();
  // The splice also empties the array, so the later comparison sees only what the OK has
  // published.
  expect(published.splice(0)).toEqual(early);
  await confirm(text);
  expect(published).toEqual(late);
  expect(await market.requests(reportRequest)).toHaveLength(1);
});

const failure = 'The report could not be started.';

// A message from the server replaces the general text. Its entity is decoded, but a bare < stays a
// character: 'a<b &amp; c' is shown as 'a<b & c'. The simulation flag puts its own sentence in
// front of the general text, even with status 500.
it.each([
  [{ json: { REPLY_TYPE: 'ERROR' } }, failure],
  [{ json: { success: 'false', ERR_MESS: 'a<b &amp; c' } }, 'a<b & c'],
  [{ status: 404 }, failure],
  [
    { status: 500, json: { LBL_SIMULATION_MODE_SUCCESS_MESSAGE: 'Y' } },
    `This was only a simulation.${failure}`,
  ],
])('publishes nothing after the answer %j', async (reply, text) => {
  const { market, form, buttons, published } = await openDefinition();
  await market.answer(reportRequest, reply);
  buttons.runReportDefinition(form);
  await confirm(text);
  // With no window left, the failure has closed its dialog and opened nothing after it.
  expect([published, document.querySelector('.modal')]).toEqual([[], null]);
});

// An empty body, an array and a bare 500 do not tell whether the server has done the work. The 404
// and the objects in the table above count as plain failures instead, and reload nothing.
it.each([{ text: '' }, { json: [] }, { status: 500 }])(
  'after the answer %j the report may have been started, so both lists reload',
  async (reply) => {
    const { market, form, buttons, published } = await openDefinition();
    await market.answer(reportRequest, reply);
    buttons.runReportDefinition(form);
    await confirm(lostAnswerText());
    // The topic for leaving the form is not among them, unlike after a successful run.
    expect(published).toEqual([tree, list]);
  },
);

it('lets each OK close its own dialog with its own answer', async () => {
  await openDefinition();
  const onOk = vi.fn();
  // One handler serves both answers, so each call must keep its own. The second dialog lies on top
  // and is closed first, which gives the order '2', '1'. Its onOk runs although that answer
  // reports a failure.
  const show = new ReportActions().defaultSuccessHandler('', 'MSG_REPORT_SAVE_SUCCESS', onOk);
  show({ reportId: '1' });
  show({ reportId: '2', success: 'false', ERR_MESS: 'No' });
  await confirm('No');
  await confirm(saved);
  expect(onOk.mock.calls.map(([{ reportId }]) => reportId)).toEqual(['2', '1']);
});

it("shows a row's values and an instance id as text", async () => {
  const { market } = await openDefinition();
  // A raw name is escaped, so <i> becomes &lt;i&gt;, but the status already holds an entity and
  // must not be escaped twice into A&amp;amp;B.
  expect(statusMessage({ REPORT_NAME: '<i>', REPORT_INSTANCE_ID: '1', STATUS: 'A&amp;B' })).toBe(
    '<b>Name : </b>&lt;i&gt;<BR/><BR/><b>Reference : </b>1<BR/><BR/><b>Status : </b>A&amp;B',
  );
  await market.answer(reportRequest, { json: { success: 'true', REPORT_INSTANCE_ID: '<i>7' } });
  new ReportActions().startRunNow('1', 'P', 'S', 'F');
  // The dialog is compared by its textContent. If the reference were read as markup, the tag would
  // vanish and only the 7 would remain.
  await confirm('The report was started again, with the reference <i>7');
});

it('keeps the form when the server refuses to delete an unsaved report', async () => {
  const { market, form, buttons, published } = await openDefinition({ REPORT_PROD_CODE: 'P' });
  buttons.deleteReportDefinition(form);
  await confirm('Delete this report?');
  await confirm('This report is not saved yet.');
  const [request] = await market.requests(reportRequest);
  // JSON_DATA is compared as a string, so the order of its members counts too. The opened record
  // has the id SYS_ORDERS, yet the request names no report, because this one has not been saved.
  expect(request?.fields).toMatchObject({
    INPUT_PRODUCT: 'P',
    JSON_DATA: '{"REPORT_ID":"","REPORT_PROD_CODE":"P","IS_SCHEDULED":"N"}',
  });
  expect(published).toEqual([]);
});

it('deletes the report that its arguments name', async () => {
  const { market, published } = await openDefinition();
  // The arguments win over the open form, whose record has another id. The last one is sent as
  // IS_SCHEDULED, and 'Y' also makes the question mention the schedule.
  new ReportActions().deleteReportDefinition('RPT101', 'P', 'S', 'F', 'Y');
  await confirm('Delete this report and its schedule?');
  await confirm('The report was deleted.');
  const [request] = await market.requests(reportRequest);
  expect(request?.fields).toMatchObject({
    INPUT_ACTION: 'DELETE_REPORT',
    PRODUCT_NAME: 'P',
    INPUT_SUB_PRODUCT: 'S',
    INPUT_FUNCTION_CODE: 'F',
    JSON_DATA:
      '{"REPORT_ID":"RPT101","REPORT_PROD_CODE":"P","REPORT_SUB_PROD_CODE":"S","REPORT_FUNC_CODE":"F","IS_SCHEDULED":"Y"}',
  });
  expect(published).toEqual([tree]);
});

/**
 * Saves the report and waits for the schedule window that follows the OK. The settings go into the
 * report's record, which the window takes its first choices from. The refresh that the save has
 * published is removed here, so callers start with an empty list.
 */
async function openSchedule(settings = {}) {
  const stage = await openDefinition(settings);
  stage.buttons.saveReportDefinitionBeforeSchedule(stage.form);
  await confirm(saved);
  await vi.waitFor(() => expect(input('RPT_SCH_FREQ_DAILY')).not.toBeNull());
  expect(stage.published.splice(0)).toEqual([tree]);
  return stage;
}

it('a report that was saved for its schedule can be left unasked', async () => {
  const { form, buttons, field } = await openDefinition();
  await field('REPORT_NAME').enter('Monthly');
  // Without this check, the false at the end would also pass if typing had never marked the form.
  expect(hasUnsentInput(form)).toBe(true);
  buttons.saveReportDefinitionBeforeSchedule(form);
  await confirm(saved);
  await vi.waitFor(() => expect(input('RPT_SCH_FREQ_DAILY')).not.toBeNull());
  expect(hasUnsentInput(form)).toBe(false);
});

it('a save that the answer does not call a success leads to no schedule', async () => {
  const { market, form, buttons } = await openDefinition();
  // The answer has a REPLY_TYPE but no success member. That is enough for the message, but not for
  // the schedule window.
  await market.answer(reportRequest, { json: { REPLY_TYPE: 'SUCCESS' } });
  buttons.saveReportDefinitionBeforeSchedule(form);
  await confirm(saved);
  expect(document.querySelector('.modal')).toBeNull();
});

/** Returns the chosen keys, and whether the weekly day and the monthly date can be chosen. */
const schedule = () => [
  [...document.querySelectorAll<HTMLInputElement>('.modal :checked')].map(({ value }) => value),
  !input('RPT_SCH_RUNS_EVERY').disabled,
  !input('RPT_SCH_FREQ_MONTHLY_DATE').disabled,
];

it('keeps the frequencies of a schedule apart, and resets them', async () => {
  await openSchedule({ SCHEDULER_TYPE: 'WLY', SCHEDULER_FREQUENCY_VALUE: 'TUE' });
  // The checked values come in the order of the page: first the frequency, then its day or date if
  // one is chosen.
  expect(schedule()).toEqual([['WLY', 'TUE'], true, false]);
  // Another frequency has to drop the weekly day. If TUE stayed checked, it would show up beside
  // MLY and 15 below.
  input('RPT_SCH_FREQ_MONTHLY').click();
  input('RPT_SCH_FREQ_MONTHLY_DATE', '15').click();
  expect(schedule()).toEqual([['MLY', '15'], false, true]);
  // Reset goes back to the schedule that the report was opened with, not to an empty one.
  pressInWindow('Reset');
  expect(schedule()).toEqual([['WLY', 'TUE'], true, false]);
  // The way through daily forgets the day, so weekly comes back enabled but without TUE.
  input('RPT_SCH_FREQ_DAILY').click();
  expect(schedule()).toEqual([['DLY'], false, false]);
  input('RPT_SCH_FREQ_WEEKLY').click();
  expect(schedule()).toEqual([['WLY'], true, false]);
});

it('keeps the schedule window through a missing day, a refusal and a No', async () => {
  const days = { FROM_DATE: '02/01/2026', TO_DATE: '01/01/2026' };
  const { market, form, buttons, published } = await openSchedule(days);
  expect(schedule()).toEqual([['DLY'], false, false]);
  input('RPT_SCH_FREQ_WEEKLY').click();
  pressInWindow('Save schedule');
  // This looks at the first window of the page, so the message must stand in the schedule window
  // and not in a dialog above it.
  expect(document.querySelector('.modal')?.textContent).toContain('Day of the week is required.');
  input('RPT_SCH_RUNS_EVERY', 'FRI').click();
  pressInWindow('Save schedule');
  // With a day chosen the request goes out, and the refusal comes from its answer: the schedule
  // would end on 01/01/2026, a day before its start on 02/01/2026.
  await confirm('The schedule ends before it starts.');
  await market.untilRequested({ INPUT_ACTION: 'SAVE_SCHEDULE_REPORT' }, 1);
  pressInWindow('Cancel');
  await confirm('Leave without saving the schedule?', 'No');
  // After No, the window still has the choices made by hand, not those it was opened with.
  expect(schedule()).toEqual([['WLY', 'FRI'], true, false]);
  pressInWindow('Cancel');
  await confirm('Leave without saving the schedule?', 'Yes');
  expect([published, document.querySelector('.modal')]).toEqual([[], null]);

  // The server would refuse a second report of this name.
  buttons.resetReportDefinitionForm(form);
  // The saved text can only appear if the form, even after its reset, still stands for the report
  // that openSchedule has saved.
  buttons.saveReportDefinition(form);
  await confirm(saved);
});

it('closes the schedule window with its report, and no other report after a late answer', async () => {
  const { market, form, published } = await openSchedule();
  const release = await market.hold(reportRequest);
  pressInWindow('Save schedule');
  await market.untilRequested({ INPUT_ACTION: 'SAVE_SCHEDULE_REPORT' });
  // The form goes while the request is still under way, and must take its window along.
  form.destroy();
  expect(document.querySelector('.modal')).toBeNull();
  await release();
  await confirm('The schedule was saved.');
  // The list is refreshed, since the schedule was saved after all. The topic for leaving is not
  // published, because by now it would close whichever report is open.
  expect(published).toEqual([tree]);
});
