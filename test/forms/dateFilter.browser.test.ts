/*
 * Drives the date filter panel in a browser page and checks when it applies a range, clears it or
 * refuses it. openFilter builds the panel from the given settings, puts it in the document and
 * returns once it has been announced, so a test can type and tap at once. Taps go straight to the
 * form's handlerEvent, and their result is read from mocked callbacks, field messages and the list
 * of enabled fields. The last test opens a form by its id instead, without those callbacks.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { filterPanelForm } from '#forms/dateFilter/filterForm';
import type { FilterSettings } from '#forms/dateFilter/filterSettings';
import { VFEC } from '#forms/formEvents';
import { bare } from '../bareBinding/forms/driver';
import { openMarket } from '../market/market';
import { openForm, untilAnnounced } from '../suites/forms/stage';

/**
 * Bars part this list value; the reset test shows its first part turning up in FROMDATE.
 */
const january = '01/01/2024|31/01/2024|0';

async function openFilter(settings: FilterSettings) {
  const market = await openMarket();
  // replaceRecords runs its step at once here, so applying or clearing is done before the tap
  // returns. The test about the user's consent swaps this for a mock that holds the steps back.
  const mvh = {
    applyDateFilter: vi.fn(),
    clearDateFilter: vi.fn(),
    replaceRecords: vi.fn((step: () => void) => step()),
  };
  const form = filterPanelForm(
    { mvh },
    { VIEW_ID: 'V', WIDGET_ID: 'W', COLUMN_ID: 'BOOKED', COLUMN_DISP_NAME_KEY: 'Day', ...settings },
  );
  document.body.append(form.getFormView());
  // Registered before the wait, so the form is destroyed even if it is never announced and the
  // test fails there.
  onTestFinished(() => form.destroy());
  await untilAnnounced(form);
  const field = (name: string) => bare.field(form, `FILTER_${name}`);
  return {
    ...mvh,
    market,
    field,
    tap: (name: string) => form.handlerEvent(VFEC.CLICK, `FILTER_${name}`),
    // The names keep this fixed order, so tests can compare whole arrays.
    enabled: () => ['COMBO', 'FROMDATE', 'TODATE'].filter((name) => field(name).isEnabled()),
  };
}

test('a range of its own is applied only within the longest period', async () => {
  const period = { MAX_SELECTION_PERIOD_UNIT: 'D', MAX_SELECTION_PERIOD_VALUE: '30' };
  const { field, tap, enabled, applyDateFilter, market } = await openFilter(period);
  // Opening the panel has already sent one request for the widget, before the user has chosen
  // anything.
  expect(await market.requests({ VIEW_ID: 'V', WIDGET_ID: 'W' })).toHaveLength(1);
  expect(enabled()).toEqual(['COMBO']);
  await field('RADIO2').enter('Y');
  expect([field('RADIO1').shown(), enabled()]).toEqual(['', ['FROMDATE', 'TODATE']]);

  // The limit counts the days between both ends: from the first of January to the first of
  // February is 31, over the allowed 30, while the 31st of January is exactly 30 away and passes.
  await field('FROMDATE').enter('01/01/2024');
  await field('TODATE').enter('01/02/2024');
  tap('BUTTON');
  expect(applyDateFilter).not.toHaveBeenCalled();
  expect(field('TODATE').message()).toContain('30');

  await field('TODATE').enter('31/01/2024');
  tap('BUTTON');
  expect(field('TODATE').message()).toBe('');
  expect(applyDateFilter).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ COLUMN_ID: 'BOOKED', FILTER_TODATE: '31/01/2024' }),
    true,
  );
});

test('a new range waits until the user agrees to lose what stands in the records', async () => {
  const { field, tap, replaceRecords, applyDateFilter, clearDateFilter } = await openFilter({});
  // Keeps the steps instead of running them, as if the user had not answered yet.
  const steps: (() => void)[] = [];
  replaceRecords.mockImplementation((step) => void steps.push(step));
  await field('COMBO').enter('-1||1');
  tap('BUTTON');
  tap('BUTTON_RESET');
  expect(applyDateFilter).not.toHaveBeenCalled();
  expect(clearDateFilter).not.toHaveBeenCalled();
  // Reset was tapped too, so a combo that still shows its choice proves that the fields also wait.
  expect(field('COMBO').shown()).not.toBe('');
  for (const step of steps) step();
  // Both held steps clear, because '-1||1' makes the filter button clear just as the reset button
  // does.
  expect(clearDateFilter).toHaveBeenCalledTimes(2);
});

test('a range of the list is applied, the one for all days clears, and none is refused', async () => {
  const { field, tap, applyDateFilter, clearDateFilter } = await openFilter({});
  tap('BUTTON');
  expect(field('COMBO').message()).not.toBe('');
  await field('COMBO').enter('-1||1');
  tap('BUTTON');
  expect(clearDateFilter).toHaveBeenCalledExactlyOnceWith(true);
  expect(applyDateFilter).not.toHaveBeenCalled();
  await field('COMBO').enter(january);
  tap('BUTTON');
  expect(applyDateFilter).toHaveBeenCalledOnce();
});

test.each([
  [january, '01/01/2024', 'applyDateFilter'],
  ['-1||1', '', 'clearDateFilter'],
  [' ', '', 'clearDateFilter'],
] as const)('reset returns to the default "%s"', async (DEFAULT_FILTER_VALUE, from, call) => {
  // The first default has a start date and so reset applies it; the other two have none and clear.
  const filter = await openFilter({ DEFAULT_FILTER_VALUE });
  const { field, tap, enabled } = filter;
  expect(field('FROMDATE').shown()).toBe(from);
  await field('RADIO2').enter('Y');
  // Moves the form away from its default first, so that reset has something to undo.
  await field('FROMDATE').enter('05/03/2024');
  tap('BUTTON_RESET');
  const shown = ['RADIO1', 'RADIO2', 'COMBO', 'FROMDATE'].map((name) => field(name).shown());
  expect(shown).toEqual(['Y', '', DEFAULT_FILTER_VALUE, from]);
  expect(enabled()).toEqual(['COMBO']);
  // One call in all also shows that opening with a default calls nothing by itself.
  expect(filter[call]).toHaveBeenCalledOnce();
});

test('without a widget the form opens too, and has nothing to filter', async () => {
  await openMarket();
  const form = await openForm({ formId: 'WUX_FILTER_FORM' });
  await bare.field(form, 'FILTER_RADIO2').enter('Y');
  for (const name of ['FROMDATE', 'TODATE']) {
    await bare.field(form, `FILTER_${name}`).enter('01/01/2024');
  }
  form.handlerEvent(VFEC.CLICK, 'FILTER_BUTTON');
  form.handlerEvent(VFEC.CLICK, 'FILTER_BUTTON_RESET');
  // With no callbacks to observe, the proof is that neither tap throws and that reset still
  // returns to RADIO1.
  expect(bare.field(form, 'FILTER_RADIO1').shown()).toBe('Y');
});
