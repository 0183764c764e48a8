/*
 * Tests the check of two chosen dates and the bounds that one chosen date leaves for the other.
 * Short texts in the framework's bundle make refusals easy to compare, and the helpers turn a
 * period such as "30 D" and two dates into one line of text. The widget's handler is tried under
 * three frameworks, since each decides how the event is raised.
 */
import { expect, test, vi } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { FilterConfig } from './filterSettings';
import { boundsBeside, rangeRefusal } from './ownRange';

VRB.addBundle(VRB.getFWBundleKey(), {
  DATE_FILTER_FROM_DATE_ERROR: 'No first day',
  DATE_FILTER_TO_DATE_ERROR: 'No last day',
  DATE_FILTER_FROM_DATE_GT_TO_DATE: 'Wrong order',
  DATE_FILTER_PERIOD_RANGE: 'At most',
  DAYS: 'days',
  MONTHS: 'months',
  YEARS: 'years',
});

/** The period has the form "30 D". */
function configOf(period: string, more?: Partial<FilterConfig>): FilterConfig {
  // An empty period splits into one empty part, so the unit stays undefined, as in a view that
  // sets no limit.
  const [MAX_SELECTION_PERIOD_VALUE, MAX_SELECTION_PERIOD_UNIT] = period.split(' ');
  const limits = { MAX_SELECTION_PERIOD_VALUE, MAX_SELECTION_PERIOD_UNIT };
  return { MULTI_VIEW: {}, formPanelCls: '', ...limits, ...more };
}

/**
 * Shortens a refusal to its fields and message, so that FILTER_FROMDATE becomes "FROM". An
 * accepted range gives undefined.
 */
function judge(config: FilterConfig, from = '01/01/2024', to = '02/01/2024') {
  const refusal = rangeRefusal({ FILTER_FROMDATE: from, FILTER_TODATE: to }, config);
  return refusal && `${refusal.itemIds.join().replace(/FILTER_|DATE/g, '')}: ${refusal.message}`;
}

// The limit itself is still allowed: 01/01 to 31/01 is a difference of 30 days. From 20/01, one
// whole month has passed on 19/03 and two on 20/03. Years are whole months divided by 12 and
// rounded up, so 12 months on 14/02/2025 count as 1 year, and 13 months a day later as 2. The
// unknown unit W sets no limit.
test.each([
  ['', '', '', 'FROM: No first day'],
  ['', '01/01/2024', '', 'TO: No last day'],
  ['30 D', '02/01/2024', '01/01/2024', 'FROM: Wrong order'],
  ['30 D', '01/01/2024', '31/01/2024', undefined],
  ['30 D', '01/01/2024', '01/02/2024', 'TO: At most 30 days'],
  ['1 M', '20/01/2024', '19/03/2024', undefined],
  ['1 M', '20/01/2024', '20/03/2024', 'TO: At most 1 months'],
  ['1 Y', '15/01/2024', '14/02/2025', undefined],
  ['1 Y', '15/01/2024', '15/02/2025', 'TO: At most 1 years'],
  ['1 W', '01/01/2020', '01/01/2024', undefined],
])('within "%s", the range from %s to %s gives %s', (period, from, to, expected) => {
  expect(judge(configOf(period), from, to)).toBe(expected);
});

test.each(['jqtbs', 'jqm', 'ext'])(
  "in %s the widget's handler refuses a range only where no unit is set",
  (framework) => {
    systemPreferences.setFramework(framework);
    const refuse = vi.fn((_range: unknown, response: { errorMsg: string }) => {
      response.errorMsg = 'Closed';
    });
    type Values = Parameters<typeof refuse>;
    // For jqm, the range and the response arrive together in one array; the other two pass them as
    // separate arguments.
    const widgets: Record<string, object> = {
      jqtbs: { raiseEvent: (_event: string, ...values: Values) => refuse(...values) },
      jqm: { raiseEvent: (_event: string, values: Values) => refuse(...values) },
      ext: { fireEvent: (_event: string, ...values: Values) => refuse(...values) },
    };
    const MULTI_VIEW = widgets[framework];
    expect(judge(configOf('', { MULTI_VIEW }))).toBe('FROM,TO: Closed');
    expect(judge(configOf('30 D', { MULTI_VIEW }))).toBeUndefined();
    // The handler is also asked when a unit is set, although its message is then ignored.
    expect(refuse).toHaveBeenCalledTimes(2);
    expect(refuse.mock.lastCall?.[0]).toEqual({
      fromDate: new Date(2024, 0, 1),
      toDate: new Date(2024, 0, 2),
    });
  },
);

const outer = { GLOBAL_MIN_DATE: '01/01/2024', MAX_DATE_RANGE: '31/03/2024' };

// A month after 31/01/2024 ends on 29/02/2024, the last day of the shorter month. A year before
// 15/03/2024 would pass the outer first day, which therefore takes its place. An empty date brings
// back the outer bounds.
test.each([
  ['1 M', '15/01/2024', 1, outer, '15/01/2024 15/02/2024'],
  ['1 M', '31/01/2024', 1, outer, '31/01/2024 29/02/2024'],
  ['30 D', '20/03/2024', 1, outer, '20/03/2024 31/03/2024'],
  ['30 D', '20/03/2024', 1, {}, '20/03/2024 19/04/2024'],
  ['30 D', '15/03/2024', -1, outer, '14/02/2024 15/03/2024'],
  ['1 Y', '15/03/2024', -1, outer, '01/01/2024 15/03/2024'],
  ['30 D', '', 1, outer, '01/01/2024 31/03/2024'],
  ['', '15/01/2024', 1, outer, undefined],
] as const)('within "%s", %s leaves the other end (%i, %o) %s', (period, day, way, more, left) => {
  const bounds = boundsBeside(day, way, configOf(period, more));
  expect(bounds && `${bounds.earliest} ${bounds.latest}`).toBe(left);
});
