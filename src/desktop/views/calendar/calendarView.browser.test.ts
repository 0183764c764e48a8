/*
 * Checks in a browser which days the calendar view marks, what it asks the server for and how it
 * treats failed and late answers. The tests set those answers through the market of the fixture.
 * Most of them start with openCalendar, which fixes today's date and waits for the first load, so
 * that later steps meet a settled month.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { RequestParams } from '#core/server/requestConfig';
import { preferences } from '#metadata/preferences/preferences';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { answerOf, dataRequest, openViews, untilUncovered } from '../records/viewFixture';
import { CalendarView } from './calendarView';

const record = (holiday_date: string, description: string) => ({ holiday_date, description });
/**
 * The tags in the description prove that the tip shows them as plain text.
 */
const harvest = record('2026-01-26', 'Harvest <i>day</i>');

const marked = (selector: string) =>
  [...document.querySelectorAll(selector)].map(({ textContent }) => textContent);
const day = (name: string) => page.getByRole('cell', { name, exact: true });
const tip = () => page.getByRole('tooltip').query()?.textContent;

/** Opens a calendar on the tenth of January. */
async function openCalendar(records: object[], members?: object) {
  const { market, show } = await openViews(...records);
  // Only the date is faked, so the timers behind polling and loading still run.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 0, 10, 12) });
  onTestFinished(() => void vi.useRealTimers());
  const metadata: ViewMetadata = {};
  const { view, mvConf } = show(CalendarView, metadata, members);
  await market.untilAnswered();
  return { market, view, mvConf };
}

test('records are marked in their month, beside today and the Sundays', async () => {
  await openCalendar([
    record('2026-01-24', 'Weekend Day'),
    harvest,
    record('2026-01-11', 'Fair'),
    record('2026-01-28', ''),
    record('2026-02-06', 'Next month'),
  ]);
  // The 28th has an empty description and gets no mark, and neither does the day in February.
  expect(marked('.ux-cal-highlight')).toEqual(['11', '24', '26']);
  expect(marked('.ux-cal-highlight1')).toEqual(['10']);
  // The 11th is a Sunday, too, but its record's mark takes the place of the Sunday's.
  expect(marked('.ux-cal-sun-highlight')).toEqual(['04', '18', '25']);
  await userEvent.hover(day('26'));
  await expect.poll(tip).toBe('Mon Jan 26,Harvest <i>day</i>');
  // The direction changes after the calendar is drawn, so the next tip has to follow it at the
  // hover.
  vi.spyOn(preferences, 'isLangDirectionRTL').mockReturnValue(true);
  onTestFinished(() => void vi.restoreAllMocks());
  await userEvent.hover(day('24'));
  await expect.poll(tip).toBe('السبت يناير 24,Weekend Day');
  // The grid starts on Sunday, 28 December, as cell 0. The first of January is cell 4, so cell 40
  // is the sixth of February, whose tip leaves out the record.
  await userEvent.hover(document.querySelectorAll('.ux-cal-row > td')[40] as Element);
  await expect.poll(tip).toBe('الجمعة فبراير 06');
});

test('each load asks the widget for its fields, and a refresh asks for fresh records', async () => {
  const seen: RequestParams[] = [];
  const extraParamsHandler = (fields: RequestParams) => {
    // Copied before STEP is added, so that seen keeps the fields as the view passed them.
    seen.push({ ...fields });
    return Object.assign(fields, { STEP: seen.length });
  };
  const { market, view } = await openCalendar([], { extraParamsHandler });
  await expect.element(page.getByText('No records found')).toBeVisible();
  await market.answer(dataRequest, answerOf(harvest));
  view.reloadData();
  await expect.poll(() => marked('.ux-cal-highlight')).toEqual(['26']);
  await expect.element(page.getByText('No records found')).not.toBeVisible();
  const fields = (await market.requests(dataRequest)).map((request) => request.fields);
  const first = { WIDGET_ID: 'W1', VIEW_ID: 'V1_MINE', PRODUCT_NAME: 'VARNEL', STEP: '1' };
  expect(fields).toMatchObject([first, { REFRESH_DATA: 'Y', STEP: '2' }]);
  // A STEP here would mean that the view had reused the object that the widget changed.
  expect(seen[1]).not.toHaveProperty('STEP');
});

test('a failed load leaves the marks, and only the newest answer counts', async () => {
  const { market, view, mvConf } = await openCalendar([harvest]);
  const undo = await market.answer(dataRequest, { status: 500 });
  view.reloadData();
  await market.untilAnswered();
  await untilUncovered();
  expect(marked('.ux-cal-highlight')).toEqual(['26']);
  await undo();
  // This third request, after the first load and the failed one, stays open while a fourth is
  // answered. Its late record for the fifth must then change nothing.
  const release = await market.hold(dataRequest, answerOf(record('2026-01-05', 'Late')));
  view.reloadData();
  await market.untilRequested(dataRequest, 3);
  await market.answer(dataRequest, answerOf(harvest));
  view.reloadData();
  await expect.poll(() => marked('.ux-cal-highlight')).toEqual(['26']);
  await release();
  await market.untilAnswered();
  expect(marked('.ux-cal-highlight')).toEqual(['26']);
  await untilUncovered();
  mvConf.destroy();
  // The tip is looked for as well, since it must not outlast the widget.
  expect(marked('.ux-cal, .x-tip')).toEqual([]);
});

test('the columns tell what a chart of the view would show, and no column counts twice', async () => {
  const { show } = await openViews();
  const column = (id: string, axes: object) => ({
    FLD_COLUMN_ID: id,
    FLD_COLUMN_DISPLAY_NAME_KEY: `LBL_${id}`,
    FLD_DATA_TYPE: 'float' as const,
    ...axes,
  });
  // SUM is marked for both axes and counts for Y alone, while NOTE is marked for none and is left
  // out.
  const { view } = show(CalendarView, {
    FLD_COLUMN_LIST: [
      column('CITY', { FLD_X_SERIES_IND: 'Y' }),
      column('SUM', { FLD_X_SERIES_IND: 'Y', FLD_Y_SERIES_IND: 'Y' }),
      column('NOTE', {}),
    ],
  });
  expect(view.getXYSeries()).toEqual({
    X_COLUMN: ['CITY'],
    X_COLUMN_LABEL: ['LBL_CITY'],
    X_COLUMN_DATA_TYPE: ['float'],
    Y_COLUMN: ['SUM'],
    Y_COLUMN_LABEL: ['LBL_SUM'],
    Y_COLUMN_DATA_TYPE: ['float'],
  });
});
