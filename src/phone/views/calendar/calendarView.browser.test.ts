/*
 * Runs the calendar view in a real page, from the server's records to the marked days, the taps
 * and the change of month. Each test sets the answer for the records before it creates the view,
 * then waits until the days are drawn. The date is fixed, so the view opens on January 2026.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { page } from 'vitest/browser';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { preferences } from '#metadata/preferences/preferences';
import { answerRecords, usePrecompiledTemplates, viewSettings } from '../viewFixture';
import { CalendarView } from './calendarView';
import '#kit/responsive/tips';

/**
 * Records write the day first, so this is 5 January, whose cell on the page is 01/05/2026.
 */
const due = { DATE: '05/01/2026', EVENTS: [{ TEXT: 'Payment due', COLOR: 'rgb(1, 2, 3)' }] };
/**
 * Belongs to 7 February, so January must not mark it. The colour carries a second declaration to
 * show that it can't bring in other styles.
 */
const sent = { DATE: '07/02/2026', EVENTS: [{ TEXT: 'Sent', COLOR: 'red; width: 9px' }] };

const dayCell = (day: string) => document.querySelector<HTMLElement>(`[data-day="${day}"]`);
const markOf = (day: string) => dayCell(day)?.querySelector<HTMLElement>('.vq-month__mark');

beforeEach(() => {
  // Only Date is faked. Timers stay real, so that waiting for the view still works.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 0, 10) });
  usePrecompiledTemplates();
  preferences.setPrimaryLang('en_US');
});
afterEach(() => vi.useRealTimers());

it('shows the days of a month and tells which was tapped', async () => {
  const click = vi.fn();
  VWEH.registerHandler('W9', VWEC.CELL_CLICK, click);
  const rendered = vi.fn();
  VWEH.registerHandler('W9', VWEC.WIDGET_RENDERED, () => rendered(document.querySelector('td')));
  await answerRecords([due, sent]);
  const view = new CalendarView(viewSettings({ FLD_VIEW_TYPE: 'CALENDAR' }, 'W9'));
  await vi.waitFor(() => expect(rendered).toHaveBeenCalledWith(expect.any(Element)));
  expect(document.querySelectorAll('td[data-day]')).toHaveLength(31);
  expect(markOf('01/05/2026')?.style.backgroundColor).toBe('rgb(1, 2, 3)');
  expect(markOf('01/07/2026')).toBeNull();

  const records = [expect.objectContaining(due), expect.objectContaining(sent)];
  dayCell('01/05/2026')?.click();
  expect(click).toHaveBeenLastCalledWith('DATE', records.slice(0, 1), records);
  await page.getByRole('button', { name: '5 Payment due' }).click();
  await expect.element(page.getByRole('tooltip')).toHaveTextContent('Payment due');
  await page.getByRole('button', { name: 'Next month' }).click();
  await expect.element(page.getByText('February 2026')).toBeVisible();
  // The button that was clicked has been replaced along with the month, so the view has to focus
  // its successor.
  await expect.element(page.getByRole('button', { name: 'Next month' })).toHaveFocus();
  // The browser ignores an invalid value assigned to backgroundColor, so the mark gets no style,
  // not even the width.
  expect(markOf('02/07/2026')?.getAttribute('style')).toBeNull();
  dayCell('02/28/2026')?.click();
  // A day without records is reported as one made-up record in the server's format: the cell
  // 02/28/2026 becomes 28/02/2026.
  const freeDay = [{ DATE: '28/02/2026', EVENTS: [] }];
  expect(click).toHaveBeenLastCalledWith('DATE', freeDay, records);
  view.destroy();
});

it('large letters leave the days of a narrow screen apart', async () => {
  await answerRecords([]);
  const view = new CalendarView(viewSettings({ FLD_VIEW_TYPE: 'CALENDAR' }, 'W9'));
  // Seven columns in 250 pixels leave less than 36 each, while two digits are drawn at 32-pixel
  // type.
  document.body.style.cssText = 'width: 250px; font-size: 32px';
  onTestFinished(() => {
    document.body.removeAttribute('style');
    view.destroy();
  });
  const day = await vi.waitFor(() => dayCell('01/28/2026')?.firstElementChild ?? expect.fail());
  // A range measures the digits themselves; the element's own box could stay narrow while they
  // spill out of it.
  const digits = document.createRange();
  digits.selectNodeContents(day);
  expect(digits.getBoundingClientRect().width).toBeLessThan(day.clientWidth);
});
