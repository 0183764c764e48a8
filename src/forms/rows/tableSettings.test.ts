/*
 * Checks how a table's definition and mode become the columns and buttons of its rows.
 * `settingsOf` sends each case through `FormCreator`, so modes and overrides are resolved before
 * `tableSettings` reads them. Column ids are single letters, so a joined string shows both which
 * columns were chosen and their order.
 */
import { expect, test } from 'vitest';
import type { FormMode, ItemDefinition } from '../contract/definition';
import type { ItemConfig, PreInitConfig } from '../contract/itemConfig';
import { item, liveForm } from '../definitions/fixtures';
import { FormCreator } from '../definitions/formCreator';
import { tableSettings } from './tableSettings';

const fields = (ids: string) => [...ids].map((itemId) => item(itemId));

function settingsOf(table: ItemDefinition, mode?: FormMode, preInitConfig?: PreInitConfig) {
  // The case's properties come last, so its `children` replace the default fields A, B and C.
  const lines = item('LINES', 'MULTI_FORM', { children: fields('ABC'), ...table });
  const config = { ...liveForm().services, formId: 'MAIN', mode, preInitConfig };
  const [resolved] = new FormCreator({
    ...config,
    metadata: { children: [lines] },
  }).getFormFields();
  return tableSettings(resolved as ItemConfig);
}

const fieldSet = item('SET', 'FIELD-SET', { children: [...fields('AB'), item('HINT', 'LABEL')] });

// Below the limit of 4, two columns are added: three items give 5, one gives 3. Naming "C,A"
// selects items but keeps the order of the definition. The last case looks inside the field set
// and drops the label and the button.
test.each<[ItemDefinition, string, number]>([
  [{ children: fields('ABCDEF') }, 'ABCD', 4],
  [{}, 'ABC', 5],
  [{ children: fields('A') }, 'A', 3],
  [{ totalColumns: '2' }, 'AB', 2],
  [{ dsKeyColumnId: 'C,A' }, 'AC', 4],
  [{ children: [fieldSet, item('GO', 'BUTTON')] }, 'AB', 4],
])('the table %j shows %s in %i columns', (table, itemIds, count) => {
  const { columns, totalColumns } = settingsOf(table);
  expect([columns.map(({ itemId }) => itemId).join(''), totalColumns]).toEqual([itemIds, count]);
});

// The lengths are compared as strings, so 2 and "2" are equal and rule out adding, as do two
// absent lengths.
test.each<[ItemDefinition, FormMode | undefined, boolean, boolean]>([
  [{ minLength: 1, maxLength: 5 }, undefined, true, true],
  [{ minLength: 2, maxLength: '2' }, 'edit', false, true],
  [{}, 'edit', false, true],
  [{ minLength: 1, maxLength: 5 }, 'view', false, false],
  [{ minLength: 1, maxLength: 5 }, { global: 'edit', LINES: 'view' }, false, false],
])('the buttons of %j in the mode %j', (table, mode, allowsAdding, allowsRemoving) => {
  expect(settingsOf(table, mode)).toMatchObject({ allowsAdding, allowsRemoving });
});

// An override of the mode changes the component but not the flag, and an override of the flag
// leaves the component. With no names, the flag stays unset.
test.each<[string, FormMode | undefined, PreInitConfig, string, string | undefined]>([
  ['A', undefined, {}, 'wux-textfield', 'Y'],
  ['A', 'view', {}, 'wux-staticfield', 'N'],
  ['A', undefined, { A: { mode: 'view' } }, 'wux-staticfield', 'Y'],
  ['A', 'edit', { A: { editableInd: 'N' } }, 'wux-textfield', 'N'],
  ['', undefined, {}, 'wux-staticfield', undefined],
])('naming "%s" in the mode %j with %j gives a %s', (named, mode, overrides, xtype, flag) => {
  const [column] = settingsOf({ dsKeyColumnId: named }, mode, overrides).columns;
  expect([column?.xtype, column?.editableInd]).toEqual([xtype, flag]);
});
