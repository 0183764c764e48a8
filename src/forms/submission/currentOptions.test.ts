/*
 * Compares the two ways of collecting the options that fields offer, using one form with a
 * repeated sub-form of two rows, a field set and plain fields.
 */
import { expect, test } from 'vitest';
import { formOf, itemOf, rowsOf } from '../checks/formFixture';
import { allCurrentOptions, getCurrentFormAdditionalData } from './currentOptions';

const offering = (rawKey: string) => ({ addData: [{ rawKey, rawValue: `Text ${rawKey}` }] });

const form = formOf(
  [
    itemOf('NAME'),
    itemOf('ROWS', 'FORM', { initialMultiplicity: '2', children: [itemOf('KIND', 'COMBO')] }),
    itemOf('BOX', 'FIELD-SET', { children: [itemOf('DOCK', 'COMBO')] }),
    itemOf('CITY', 'COMBO'),
  ],
  {
    NAME: {},
    ROWS: rowsOf({ KIND: offering('G') }, { KIND: offering('S') }),
    DOCK: offering('D'),
    CITY: offering('PN'),
  },
);

// NAME offers no options and gives no entry. DOCK is absent because the field set is not entered.
test("the current options are those of the form's own fields and of row 0", () => {
  expect(getCurrentFormAdditionalData(form)).toStrictEqual([
    { multiform: true, itemId: 'KIND', parentId: 'ROWS', key: ['G'], value: ['Text G'] },
    { multiform: false, itemId: 'CITY', key: ['PN'], value: ['Text PN'] },
  ]);
});

// KIND appears once for each of the two rows, so G and S both come before D and PN.
test('a second view of the form gets those of every row, and those in containers', () => {
  expect(allCurrentOptions(form).map(({ key }) => key)).toEqual([['G'], ['S'], ['D'], ['PN']]);
});
