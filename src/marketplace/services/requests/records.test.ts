/*
 * Checks the labels of billing and aggregate cycles, both for complete records and for those that
 * have nothing but an id.
 */
import { expect, it } from 'vitest';
import { aggregateCycleLabel, billingCycleLabel } from './records';

it('a cycle is named by its length and its period, as far as the server tells them', () => {
  const month = {
    billing_cycle_id: 7,
    billing_cycle_number: 3,
    billing_cycle_start_date: '2018-05-01T00:00:00',
    billing_cycle_end_date: '2018-05-31T00:00:00',
    billing_frequency_unit: 'MONTH',
  };
  // The unit's capitals are evened out, and the dates appear with the day first and without their
  // time.
  expect(billingCycleLabel(month)).toBe('Month - 3 (01/05/2018 - 31/05/2018)');
  expect(billingCycleLabel({ billing_cycle_id: 7 })).not.toContain('undefined');
  const week = {
    aggregate_cycle_id: 7,
    aggregate_frequency_value: 1,
    aggregate_frequency_unit: 'week',
    aggregate_cycle_start_date: '2018-05-07T00:00:00',
    aggregate_cycle_end_date: '2018-05-13T00:00:00',
  };
  expect(aggregateCycleLabel(week)).toBe('1 Week (07/05/2018 - 13/05/2018)');
  // Missing parts must leave a gap, since a template string would otherwise print the word
  // undefined.
  expect(aggregateCycleLabel({ aggregate_cycle_id: 7 })).not.toContain('undefined');
});
