/*
 * Tests the holiday calendar in a browser, from the function that menus call to the closed window.
 * The market plays the server: a test sets its answer to the holiday request first, then opens the
 * calendar and reads the page by classes and roles. The shared helper fixes the date and waits for
 * the window, and windows still open after a test are closed.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { openMarket } from '#test/market/market';
import '../session/session';
import { pageWindows } from '../toolkit/windows/windowGroup';
import '../windows/dialog';
import { holidaycalendar } from './openHolidays';

const holidayRequest = { PAGE_CODE_TYPE: 'HOLIDAY_LIST_VIEW', INPUT_ACTION: 'INIT_ACTION' };

const textsOf = (selector: string) =>
  [...document.querySelectorAll(selector)].map(({ textContent }) => textContent);
const day = (number: string) => page.getByRole('cell', { name: number, exact: true });
const tip = () => page.getByRole('tooltip').query()?.textContent;
const arrow = (name: string) => page.getByRole('button', { name });

beforeEach(() => page.viewport(1280, 800));

afterEach(() => {
  for (const window of pageWindows.windows) window.close();
});

async function openHolidays(HOLIDAY_LIST: object[]) {
  const market = await openMarket();
  // Faking `Date` alone leaves the timers running, which polling needs. With 10 January 2026 as
  // today, the calendar opens on January.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 0, 10, 12) });
  onTestFinished(() => void vi.useRealTimers());
  await market.answer(holidayRequest, { json: { HOLIDAY_LIST } });
  holidaycalendar();
  await expect.element(page.getByRole('dialog', { name: 'Holidays' })).toBeVisible();
  return market;
}

const harvest = { holiday_date: '2026-01-26', description: 'Harvest &amp; <i>rest</i>' };

test('a window marks the holidays and weekends of a month, and tells what they are', async () => {
  // The list has a case for each rule: the second record for the 26th wins over "Replaced", an
  // empty description marks nothing, a date in another format matches no day, and 6 February shows
  // in the last row of January.
  const market = await openHolidays([
    { holiday_date: '2026-01-24', description: 'Weekend Day' },
    { holiday_date: '2026-01-26', description: 'Replaced' },
    harvest,
    { holiday_date: '2026-01-28', description: '' },
    { holiday_date: '30/01/2026', description: 'Written otherwise' },
    { holiday_date: '2026-02-06', description: 'Next month' },
  ]);
  const [request] = await market.requests(holidayRequest);
  expect(request?.fields).toMatchObject({ INPUT_FUNCTION_CODE: 'HDLIST', PRODUCT_NAME: 'VARNEL' });
  expect(textsOf('.ux-cal-monthTitle')).toEqual(['January, 2026']);
  const shown = textsOf('.ux-cal-row > td');
  // 1 January 2026 is a Thursday, so the first row starts on Sunday, 28 December. Six rows of
  // seven days then end on 7 February.
  expect([shown[0], shown.at(-1)]).toEqual(['28', '07']);
  expect(textsOf('.ux-cal-WeekEndHoliday')).toEqual(['24']);
  expect(textsOf('.ux-cal-highlight')).toEqual(['26', '06']);
  await userEvent.hover(day('26'));
  // The name of the day and the description are joined by a comma without a space. `&amp;` is
  // decoded, while the tags stay visible as text.
  await expect.poll(tip).toBe('Mon Jan 26,Harvest & <i>rest</i>');
  await userEvent.hover(day('27'));
  // A day without a description still has a tip, with its name alone.
  await expect.poll(tip).toBe('Tue Jan 27');
  await userEvent.hover(page.getByText('Wed', { exact: true }));
  expect(tip()).toBeUndefined();
  await userEvent.click(arrow('Month after'));
  expect(textsOf('.ux-cal-monthTitle')).toEqual(['February, 2026']);
  // 1 February 2026 is a Sunday, and yet the first row is the whole last week of January.
  expect(textsOf('.ux-cal-row:first-child > td')).toEqual('25 26 27 28 29 30 31'.split(' '));
});

test('all weeks are in sight, and the keyboard reaches the holidays', async () => {
  await openHolidays([harvest]);
  const window = document.getElementById('holidaydataWindowId') as HTMLElement;
  const bottom = document.querySelector('.ux-cal')?.getBoundingClientRect().bottom;
  expect(bottom).toBeLessThanOrEqual(window.getBoundingClientRect().bottom);
  expect(window.offsetWidth).toBe(350);
  // Days without a description have no tab stop, so a single Tab from the arrow lands on the 26th.
  (arrow('Month after').element() as HTMLElement).focus();
  await userEvent.keyboard('{Tab}');
  await expect.poll(tip).toBe('Mon Jan 26,Harvest & <i>rest</i>');
  expect(document.activeElement?.getAttribute('aria-describedby')).toBe(
    page.getByRole('tooltip').element().id,
  );
});

test('the refresh tool asks again, and the closed window leaves nothing behind', async () => {
  const market = await openHolidays([]);
  expect(textsOf('.ux-cal-highlight')).toEqual([]);
  // The new answer has to be in place before the click, which sends the request.
  await market.answer(holidayRequest, { json: { HOLIDAY_LIST: [harvest] } });
  await userEvent.click(arrow('Refresh'));
  await expect.poll(() => textsOf('.ux-cal-highlight')).toEqual(['26']);
  await userEvent.click(arrow('Close'));
  expect(textsOf('.ux-cal, .x-tip')).toEqual([]);
});

test('a failure is told once, and no window opens', async () => {
  const market = await openMarket();
  await market.answer(holidayRequest, { status: 500 });
  holidaycalendar();
  // The code of the calendar loads asynchronously, so the test waits for the request and then for
  // its answer. The one window counted below is the message about the failure.
  await market.untilRequested(holidayRequest);
  await market.untilAnswered();
  expect(pageWindows.windows).toHaveLength(1);
  expect(textsOf('.ux-cal')).toEqual([]);
});
