/*
 * Draws several fields as one composite item on a phone and checks the widths of its columns, its
 * label and its part in the form's validity. The properties given to composite decide the label
 * and the layout.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { group, item, mandatory, rows } from '#server/builders/forms';
import { formOf, openFirst } from './fixtures';

const composite = (properties = {}) =>
  group(
    'PHONE',
    'FORMCOMPOSIT',
    [
      item('CODE', 'TEXT', { anchor: '50%' }),
      item('GAP', 'EMPTY-CELL'),
      item('ODD', 'UNKNOWN'),
      mandatory('NUMBER', 'TEXT'),
    ],
    { plainLbl: 'Phone', ...properties },
  );

test('the fields stand side by side under one label, and keep their row', async () => {
  const row = formOf([composite({ requiredInd: 'Y' })]);
  const { manager, field, cell, all } = await openFirst([formOf([rows(row, 2)]), row]);
  const columns = all('.vq-form__composite-col').slice(0, 3);
  // The four items share the width, 25% for each, and CODE's anchor of 50% halves its share to
  // 12.5%.
  expect(columns.map((column) => column.getAttribute('style'))).toEqual([
    'width:12.5%;',
    'width:25%;height:1px',
    'width:25%;',
  ]);
  expect(field('CODE').control().offsetWidth).toBe(cell('CODE').offsetWidth);
  expect(cell('CODE').offsetTop).toBe(cell('NUMBER').offsetTop);

  await field('NUMBER', 1).enter('4711');
  expect(manager.model.getValue('NUMBER', 1, row.id)).toBe('4711');
  // Names row 1, so the label of row 0 has to stay Phone.
  manager.setLabel('PHONE', 'Mobile', 1, row.id);
  expect(all('label').map((label) => label.textContent)).toEqual(['Phone*', 'Mobile*']);
  await expect.element(page.getByRole('group', { name: 'Mobile' })).toBeVisible();
});

test('a composite that starts hidden is not checked until it is shown', async () => {
  const { manager, field } = await openFirst([formOf([composite({ visibleInd: 'N' })])]);
  const state = () => [field('NUMBER').isShown(), manager.isFormValid()];
  // NUMBER is mandatory and empty, but while the composite is hidden the form counts as valid.
  expect(state()).toEqual([false, true]);
  manager.setVisibleFields(['PHONE'], true);
  expect(state()).toEqual([true, false]);
});

test.each([
  [{ labelAlignType: 'TOP' }, ['col-xs-12', 'col-xs-12']],
  [{ labelAlignType: 'LEFT' }, ['col-xs-2', 'col-xs-10']],
  [{ labelAlignType: 'LEFT', hideLabel: 'Y' }, ['col-xs-12']],
])('with %j the row has the columns %j', async (properties, widths) => {
  const { all } = await openFirst([formOf([composite(properties)])]);
  const columns = all('[data-item-id="form-composite"] > div');
  // The width is read from the last class of each column. Without a label the fields get all
  // twelve parts instead of ten.
  expect(columns.map(({ classList }) => [...classList].at(-1))).toEqual(widths);
});

test("the date filter's narrow columns wrap on a phone", async () => {
  const { cell } = await openFirst([formOf([composite({ displayNmKey: 'GLOBAL_DATE_FILTER' })])]);
  expect(cell('CODE').style.width).toBe('3%');
  // On a screen 400 pixels wide, 3% would be 12 pixels, so the inline width must not be what
  // decides here.
  expect(cell('CODE').offsetWidth).toBeGreaterThan(100);
});
