/*
 * Checks how a filter changes between the user's condition, the fields of a request, a stored
 * state and a saved view. The conversions return new objects, but writeSlots() changes the object
 * it gets, so its test writes to one object repeatedly to see what earlier filters leave behind.
 */
import { expect, test } from 'vitest';
import type { RequestParams } from '#core/server/requestConfig';
import { slotsIn, writeSlots } from '#kit/lists/filters/filterSlots';
import { filterSlotOf, filterStateOf, rowOfSaved, rowOfState } from './filterForms';

const row = (FLD_COLUMN_ID: string, FLD_FILTER_TYPE: string, ...values: string[]) => ({
  FLD_COLUMN_ID,
  FLD_FILTER_TYPE,
  FLD_FILTER_VALUES: values,
});

test.each([
  ['numeric', row('AMT', '>', '500'), ['_VALUE_TXT', '500']],
  ['date', row('DUE', 'range', '', '01/06/2026', '30/06/2026'), ['_VALUE_DATE2', '30/06/2026']],
  [undefined, row('OLD', 'contains', 'x'), ['_VALUE_DATE', '']],
  ['date', row('DUE', 'LAST_N_DAY', '7'), ['_VALUE_PERIOD', '7']],
])('the filter of a column with the type "%s" becomes fields', (type, given, [name, value]) => {
  const slot = filterSlotOf(given, type);
  expect(slot).toMatchObject({ _FIELD: given.FLD_COLUMN_ID, [name as string]: value });
  // Only a type known to have no dates drops these fields. Without a type they stay, even if the
  // condition has no dates.
  expect('_VALUE_DATE' in slot).toBe(type !== 'numeric');
});

test('filters replace earlier ones, and the last one takes their count along', () => {
  const fields: RequestParams = { WIDGET_ID: 'L1', FILTER_DATE_FIELD: 'DUE' };
  // The arrow function matters: map() alone would pass the index as the type of the column.
  const slots = [row('CITY', 'contains', 'Pu'), row('AMT', 'M', '9')].map((one) =>
    filterSlotOf(one),
  );
  writeSlots(fields, slots);
  expect(fields).toMatchObject({ COLUMN_COUNT: 2, IS_FILTER_FORM: 'true', FILTER2_FIELD: 'AMT' });
  writeSlots(fields, slots.slice(1));
  expect(fields).toMatchObject({ COLUMN_COUNT: 1, FILTER1_FIELD: 'AMT' });
  expect(fields).not.toHaveProperty('FILTER2_FIELD');
  writeSlots(fields, []);
  expect(fields).toEqual({ WIDGET_ID: 'L1', FILTER_DATE_FIELD: 'DUE' });
});

test('a filter comes back from a stored state as it was, but without its times', () => {
  const fields = { FILTER1_FIELD: 'DUE', FILTER1_CONSTRAINT: 'LAST_N_DAY', COLUMN_COUNT: '1' };
  const [slot = {}] = slotsIn({ ...fields, FILTER1_VALUE_PERIOD: '7', FILTER1_VALUE_TIME: '10' });
  expect(filterStateOf(slot)).toMatchObject({ _value_txt: '7', _value_time: '10' });
  // The period 7 has become the text of the state. A row has no place for times, so the 10 ends
  // here.
  const restored = filterSlotOf(rowOfState(filterStateOf(slot)), 'date');
  expect(restored).toMatchObject({ _VALUE_TXT: '7', _CONSTRAINT: 'LAST_N_DAY' });
  expect(restored).not.toHaveProperty('_VALUE_TIME');
});

const june = ['01/06/2026', '30/06/2026'];

test.each([
  ['range', june, ['', ...june]],
  ['range', ['', ...june], ['', ...june]],
  ['dtEquals', ['01/06/2026'], ['', '01/06/2026', '']],
  ['>=', ['500'], ['500', '', '']],
  ['LAST_N_DAY', ['7'], ['7', '', '']],
])('a view with the condition "%s" and the values %j has the filter %j', (type, saved, values) => {
  // A date condition with fewer than three values gets a place for the text in front, which moves
  // the two days of June to second and third. LAST_N_DAY counts periods, so its 7 stays first.
  expect(rowOfSaved(row('DUE', type, ...saved))).toEqual(row('DUE', type, ...values));
});
