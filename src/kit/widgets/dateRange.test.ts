/*
 * Checks how a view's date filter becomes the days that requests carry. The first two tables pass
 * plain records through functions that keep no state. The last case works on the shared handler
 * registry, so its order of registering and ending matters.
 */
import { expect, it } from 'vitest';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { Flag } from '#core/values/flags';
import { type ChosenRange, chosenRangeFields, dateFilterOf, sendDefaultRange } from './dateRange';

const range = (FROM_DATE: string, TO_DATE: string, IS_DEFAULT_FILTER: Flag = 'N') => ({
  ...{ FROM_DATE, TO_DATE, IS_DEFAULT_FILTER, COLUMN_ID: 'DAY' },
});

// The value joins the first day, the last day and the index, so a marked second record gives
// "-7|0|1".
it.each([
  ['the marked range', [range('-1', '0'), range('-7', '0', 'Y'), range('-30', '0')], '-7|0|1'],
  ['the last of several', [range('-7', '0', 'Y'), range('-30', '0', 'Y')], '-30|0|1'],
  ['yesterday, when none is marked', [range('-1', '0'), range('-7', '0')], '-1|0|0'],
  ['nothing, when there is no such day', [range('-7', '0')], ' '],
])('starts with %s', (_, FLD_POSSIBLE_DATE_FILTERS, value) => {
  const { form, requestFields } = dateFilterOf({ FLD_POSSIBLE_DATE_FILTERS });
  expect(form.DEFAULT_FILTER_VALUE).toBe(value);
  // The single space that stands for no range trims to empty text, which is then the expected
  // first day.
  const [from = ''] = value.trim().split('|');
  expect(requestFields).toMatchObject({ FILTER_DATE_FIELD: 'DAY', FILTER_DATE_VALUE_DATE: from });
});

const own = { FILTER_FROMDATE: '01/01/2026', FILTER_TODATE: '31/01/2026' };

// An empty FILTER_COMBO is no choice even when FILTER_RADIO1 is "Y", so the second row falls
// through to the user's own dates.
it.each<[ChosenRange, (string | undefined)[]]>([
  [{ FILTER_RADIO1: 'Y', FILTER_COMBO: '-7|0|1', FILTER_RADIO2: 'N', ...own }, ['-7', '0']],
  [{ FILTER_RADIO1: 'Y', FILTER_COMBO: '', FILTER_RADIO2: 'Y', ...own }, Object.values(own)],
  [{ FILTER_RADIO1: 'N', FILTER_COMBO: '-7|0|1', ...own }, [undefined, undefined]],
])('takes the days of %j', (chosen, days) => {
  const fields = chosenRangeFields(chosen);
  expect([fields.FILTER_DATE_VALUE_DATE, fields.FILTER_DATE_VALUE_DATE2]).toEqual(days);
});

it('the default range joins the fields of business code, and leaves its handler as it was', () => {
  const event = VWEC.EXTRA_PARAMS_HDLR;
  const fieldsSent = () => VWEH.getHandler('W1', event)?.({});
  let calls = 0;
  const businessHandler = () => {
    calls += 1;
    return { A: '1' };
  };
  VWEH.registerHandler('W1', event, businessHandler);
  let isInForce = true;
  const end = sendDefaultRange('W1', { DAY: 'x' }, () => isInForce);
  // This wraps the business handler and not the handler of the first call, so one request raises
  // `calls` to 1, not 2.
  const endSecond = sendDefaultRange('W1', { DAY: 'x' }, () => isInForce);
  expect(fieldsSent()).toEqual({ A: '1', DAY: 'x' });
  expect(calls).toBe(1);
  isInForce = false;
  expect(fieldsSent()).toEqual({ A: '1' });
  // Changes nothing, because the second handler is the registered one by now.
  end();
  endSecond();
  expect(VWEH.getHandler('W1', event)).toBe(businessHandler);
});
