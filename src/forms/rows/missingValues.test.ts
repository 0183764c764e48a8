/*
 * Checks which item ids count as missing, first from the settings of the items alone and then with
 * form conditions that hide, show or disable a field.
 */
import { expect, test } from 'vitest';
import { itemOf } from '../checks/formFixture';
import type { ItemConfig } from '../contract/itemConfig';
import { missingValues } from './missingValues';

const field = (itemId: string, more: Partial<ItemConfig> = {}, itemType = 'TEXT') =>
  itemOf(itemId, itemType, { requiredInd: 'Y', mode: 'edit', ...more });

test('only mandatory fields that the user can fill are missing', () => {
  const items = [
    field('EMPTY'),
    field('BLANK'),
    field('ZERO'),
    field('OPTIONAL', { requiredInd: 'N' }),
    field('READ', { mode: 'view' }),
    field('UNSEEN', { visibleInd: 'N' }),
    field('HIDDEN', {}, 'HIDDEN'),
    field('SET', { mode: 'view', children: [field('INSIDE')] }, 'FIELDSET'),
    field('GONE', { visibleInd: 'N', children: [field('BEHIND')] }, 'FIELDSET'),
  ];
  // A blank counts as missing, a stored 0 does not. SET is searched although it is in view mode
  // itself, whereas GONE is not visible and so takes BEHIND out with it.
  expect(missingValues(items, { BLANK: ' ', ZERO: 0 }, undefined)).toEqual([
    'EMPTY',
    'BLANK',
    'INSIDE',
  ]);
});

/**
 * The set tests KIND and, if `rel` is given, PLACE too, both against the same value.
 */
const when = (value: string, action: string, rel?: string) => ({
  conditions: ['KIND', ...(rel ? ['PLACE'] : [])].map((id) => ({ id, op: 'equals', value, rel })),
  activity: [{ id: 'NOTE', action }],
});

// With "and", the absent PLACE keeps the set from applying, so the note is still missing. With
// "or", KIND alone hides it.
test.each([
  [when('x', 'hide'), {}, { KIND: 'x' }, false],
  [when('x', 'disable'), {}, { KIND: 'x' }, false],
  [when('x', 'hide'), {}, { KIND: 'y' }, true],
  [when('x', 'show'), { visibleInd: 'N' }, { KIND: 'x' }, true],
  [when('x', 'hide', 'and'), {}, { KIND: 'x' }, true],
  [when('x', 'hide', 'and'), {}, { KIND: 'x', PLACE: 'x' }, false],
  [when('x', 'hide', 'or'), {}, { KIND: 'x', PLACE: 'y' }, false],
] as const)(
  'with the condition %j on %j, the data %j lacks a note: %s',
  (set, more, data, lacks) => {
    const jsonConf = JSON.stringify({ formconditions: { set } });
    expect(missingValues([field('NOTE', more)], data, jsonConf)).toEqual(lacks ? ['NOTE'] : []);
  },
);
