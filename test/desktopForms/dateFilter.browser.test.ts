/*
 * These tests put the date filter of a widget into a strip panel and follow a range from the
 * inputs to the widget's `applyDateFilter`. On Apply, the widget's `verifydate` listeners may
 * refuse the range by writing a message; otherwise it is passed on. The second test starts from a
 * range that is already chosen, which is applied while the filter is being built.
 */
import '#modules/FORM_FRAMEWORK';
import '#modules/GLOBAL_DATE_FILTER';
import '#modules/ext_FORM_COMPONENTS';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Panel } from '#desktop/toolkit/panel/panel';
import { startDateFilter } from '#desktop/widgets/multiView/dateFilter';
import type { MultiView } from '#desktop/widgets/multiView/multiViewTypes';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { openMarket } from '../market/market';

const view = {
  VIEW_ID: 'V1',
  FLD_GLOBAL_DATE_FILTER_IND: 'Y',
  FLD_POSSIBLE_DATE_FILTERS: [{ FROM_DATE: '-1', TO_DATE: '-1', COLUMN_ID: 'DUE' }],
} as ViewMetadata;

test('a range above a widget stands on one line, and goes out unless a listener refuses it', async () => {
  await page.viewport(1280, 400);
  await openMarket({}, 'desk1');
  const applyDateFilter = vi.fn();
  // Spreading an object literal lets `mvh` through, which TypeScript would reject as an unknown
  // property if it were written directly.
  const widget = new Panel({ itemId: 'W1', ...{ mvh: { applyDateFilter } } });
  const strip = new Panel({
    header: false,
    items: startDateFilter(widget as unknown as MultiView, view),
    renderTo: document.body,
  });
  onTestFinished(() => strip.destroy());
  const boxOf = (id: string) =>
    strip.element.querySelector(`[data-item-id="${id}"]`)?.getBoundingClientRect();
  // A strip that wrapped would push the reset button below 30 pixels. Polling gives the layout
  // time to settle.
  await expect.poll(() => boxOf('FILTER_BUTTON_RESET')?.bottom).toBeLessThanOrEqual(30);
  expect(strip.getHeight()).toBe(30);

  // The second radio button selects the typed range, which later shows as FILTER_RADIO2 being Y.
  await userEvent.click(page.getByRole('radio').nth(1));
  for (const [label, day] of [
    ['From', '02/06/2026'],
    ['To', '09/06/2026'],
  ] as const) {
    await userEvent.fill(page.getByRole('textbox', { name: label, exact: true }), day);
  }
  let isClosed = true;
  // The flag lets one listener refuse the first Apply and accept the second. The day also proves
  // how the text was read: 09/06/2026 gives 9 when the day comes first, but would give 6 if the
  // month did.
  widget.on('verifydate', ({ toDate }: { toDate: Date }, response: { errorMsg: string }) => {
    if (isClosed) response.errorMsg = `Closed on day ${toDate.getDate()}`;
  });
  await userEvent.click(page.getByRole('button', { name: 'Apply' }));
  // Both ends of the range are marked, although the message speaks of one day.
  expect(strip.element.querySelectorAll('[aria-invalid="true"]')).toHaveLength(2);
  expect(strip.element).toHaveTextContent('Closed on day 9');

  isClosed = false;
  await userEvent.click(page.getByRole('button', { name: 'Apply' }));
  // A single call shows that the refused Apply never reached the widget. The second argument is
  // true here, after a click, and false when a range is applied at the start.
  expect(applyDateFilter.mock.calls).toEqual([
    [expect.objectContaining({ FILTER_RADIO2: 'Y', FILTER_TODATE: '09/06/2026' }), true],
  ]);
});

test('the same widget in a window begins with the days that the user has chosen on the page', async () => {
  await page.viewport(1280, 400);
  await openMarket({}, 'desk1');
  const range = {
    ...{ FILTER_RADIO1: '', FILTER_RADIO2: 'Y', COLUMN_ID: 'DUE' },
    ...{ FILTER_FROMDATE: '02/06/2026', FILTER_TODATE: '09/06/2026' },
  };
  const mvh = { applyDateFilter: vi.fn(), getChosenRange: () => range };
  const widget = new Panel({ itemId: 'W1', ...{ mvh } });
  const items = startDateFilter(widget as unknown as MultiView, view);
  const strip = new Panel({ header: false, items, renderTo: document.body });
  onTestFinished(() => strip.destroy());
  // Building the items is enough to apply the stored range; nobody has clicked yet.
  expect(mvh.applyDateFilter.mock.calls).toEqual([[expect.objectContaining(range), false]]);
  const from = page.getByRole('textbox', { name: 'From', exact: true });
  await expect.element(from).toHaveValue('02/06/2026');
  // The stored FILTER_RADIO2 decides which inputs can be used: the typed dates are open and the
  // list is disabled.
  await expect.element(from).toBeEnabled();
  await expect.element(page.getByRole('combobox')).toBeDisabled();
});
