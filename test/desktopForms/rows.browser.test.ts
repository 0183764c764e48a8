/*
 * Checks forms in which a row form repeats, and how its fields, the model and the change events
 * stay in step as rows are added, removed or filled by code. The tests build a row form, open it
 * through rows() with a starting count, and then act through the form manager. Model lists are
 * read by position: entry 0 of a field belongs to row 0. With a count of 0 a first row still
 * exists, but it is hidden and stores no values until it is added.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import type { ManagedFormPanel } from '#desktop/forms/panel/managedFormPanel';
import { VFEC } from '#forms/formEvents';
import { choice, form, group, item, mandatory, rows } from '#server/builders/forms';
import { newFormId } from '../suites/forms/stage';
import { openItems } from './openItems';

/** Opens a form whose only item repeats, and records each CHANGE of its rows. */
async function openRows(count: number, stored?: unknown) {
  // A fresh id for each call keeps the row forms of different tests apart. It is also the key of
  // the rows' values in the model.
  const rowId = newFormId();
  const row = form(rowId, [
    group('BOX', 'PANEL', [group('SET', 'FIELD-SET', [mandatory('NOTE', 'TEXT')])]),
  ]);
  const opened = await openItems([rows(row, count)], stored ? { [rowId]: stored } : {}, {
    forms: [row],
  });
  const { manager, view } = opened;
  const changed = vi.fn();
  // The count is read while the event runs, and the data is cloned, because later steps go on
  // changing the model and would alter what was recorded.
  manager.registerHandler(VFEC.CHANGE, rowId, (_form, _event, _id, data) =>
    changed(manager.getNumberOfSubForms(rowId), structuredClone(data)),
  );
  const inputs = () => [...view.querySelectorAll<HTMLInputElement>('[name="NOTE"]')];
  // An input out of sight yields an empty list, which flatMap drops, so a hidden row differs from
  // a visible row with an empty text.
  const shown = () => inputs().flatMap((input) => (input.checkVisibility() ? input.value : []));
  return { ...opened, rowId, changed, shown };
}

test('the first of no rows waits out of sight, and counts once it is added', async () => {
  const { manager, modelData, rowId, changed, shown } = await openRows(0);
  // The waiting row is counted as 1 although nothing is in sight.
  expect([shown(), manager.getNumberOfSubForms(rowId)]).toEqual([[], 1]);
  // NOTE is mandatory and empty, yet the form is valid, because the row is hidden. Adding the row
  // makes the same field count, and the form turns invalid.
  expect([manager.isFormValid(), manager.model.dataChanged]).toEqual([true, false]);

  manager.addNext(rowId);
  expect([shown(), manager.isFormValid()]).toEqual([[''], false]);
  manager.addNext(rowId);
  expect(shown()).toEqual(['', '']);
  manager.removeAt(0, rowId);
  manager.removeAt(0, rowId);
  manager.addNext(rowId);
  expect(shown()).toEqual(['']);
  // Two adds give 1 and 2, two removals give 1 and 0, and the last add gives 1. The first add
  // reports 1, not 2, because it brings out the waiting row.
  expect(changed.mock.calls.map(([count]) => count)).toEqual([1, 2, 1, 0, 1]);

  manager.resetSubForms();
  expect([shown(), modelData]).toEqual([[], { [rowId]: { NOTE: [] } }]);
  // Showing the rows brings out the waiting one without an add. The add that follows therefore
  // makes a second row, unlike the first add above.
  manager.setVisibleFields([rowId], true);
  manager.addNext(rowId);
  expect(shown()).toEqual(['', '']);
});

test('what a form prints has a line for each of its rows', async () => {
  const { manager } = await openRows(2, { NOTE: ['Bricks', 'Sand'] });
  const panel = manager.wrapper.getFormPanel?.() as ManagedFormPanel;
  const printed = JSON.stringify(panel.getPrintData());
  expect(printed).toMatch(/Bricks.*Sand/);
});

test('a row that nobody has added leaves no values in the model', async () => {
  const row = form(newFormId(), [
    group('BOX', 'FIELD-SET', [choice('CURRENCY', 'COMBO', { INR: 'Rupee' })]),
  ]);
  const { manager, modelData, field } = await openItems([rows(row, 0)], {}, { forms: [row] });
  expect(modelData).toEqual({ [row.id]: { CURRENCY: [] } });
  manager.addNext(row.id);
  manager.addNext(row.id);
  // The combo has a single option, so an added row takes it without a user's choice, and the model
  // gets INR at both positions.
  expect([0, 1].map((index) => field('CURRENCY', index).shown())).toEqual(['Rupee', 'Rupee']);
  expect(modelData).toEqual({ [row.id]: { CURRENCY: ['INR', 'INR'] } });
});

test('options that come for a row that nobody has added are chosen from once it is', async () => {
  const row = form(newFormId(), [
    choice('CURRENCY', 'COMBO', { INR: 'Rupee' }),
    item('UNIT', 'COMBO'),
  ]);
  const { manager, modelData, field } = await openItems([rows(row, 0)], {}, { forms: [row] });
  const changed = vi.fn();
  manager.registerHandler(VFEC.CHANGE, 'UNIT', (_form, _event, _id, ...rest) => changed(...rest));
  // The options are sent to index 0 while that row is still hidden. They must be kept for later
  // without storing a value or raising a change.
  manager.updateComboRawStore('CURRENCY', ['USD', 'EUR'], ['Dollar', 'Euro'], 0, row.id);
  manager.updateComboRawStore('UNIT', ['KG'], ['Kilogram'], 0, row.id);
  expect([modelData, changed.mock.calls]).toEqual([{ [row.id]: { CURRENCY: [], UNIT: [] } }, []]);
  manager.addNext(row.id);
  expect(field('UNIT', 0).shown()).toBe('Kilogram');
  // CURRENCY now has two options, so nothing is chosen and an empty text is stored. UNIT has one,
  // so KG is chosen, and that raises the single change expected below.
  expect(modelData).toEqual({ [row.id]: { CURRENCY: [''], UNIT: ['KG'] } });
  expect(changed.mock.calls).toEqual([['KG', 0, row.id]]);
});

test('the change handlers hear of a row that comes or goes, and not of one that is missing', async () => {
  // The logger is replaced so that the expected error can be checked and stays out of the test
  // output.
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  const { manager, rowId, changed } = await openRows(2, { NOTE: ['a', 'b'] });
  // Only positions 0 and 1 exist. Index 5 must log an error and leave both the model and the
  // handlers alone.
  manager.removeAt(5, rowId);
  expect(error).toHaveBeenCalledWith('The items does not exist');
  expect([changed.mock.calls, manager.model.dataChanged]).toEqual([[], false]);
  manager.removeAt(0, rowId);
  manager.addNext(rowId);
  // The second event already counts two rows, but its data still holds one note, as the added row
  // has no entry yet.
  expect(changed.mock.calls).toEqual([
    [1, { NOTE: ['b'] }],
    [2, { NOTE: ['b'] }],
  ]);
  expect(manager.model.dataChanged).toBe(true);
});

test('some rows in the middle go with their values alone', async () => {
  const { component, rowId, modelData, shown, field } = await openRows(4, {
    NOTE: ['a', 'b', 'c', 'd'],
  });
  const panel = component<{ removeFrom(first: number, last?: number): void }>(rowId);
  // Between them the two calls take out b and c. The first and last rows must keep their values.
  panel.removeFrom(2, 2);
  panel.removeFrom(1, 2);
  expect([shown(), modelData]).toEqual([['a', 'd'], { [rowId]: { NOTE: ['a', 'd'] } }]);
  // The row that held d was at index 3 and is now at index 1. Typing there shows that its field
  // writes to the new position.
  await field('NOTE', 1).enter('e');
  expect(modelData).toEqual({ [rowId]: { NOTE: ['a', 'e'] } });
});

test('radio buttons, suggestions and texts keep to their rows, whichever come and go', async () => {
  const towns = { PN: 'Pune', AG: 'Agra', KO: 'Kochi' };
  const row = form(newFormId(), [
    group('BOX', 'PANEL', [
      choice('KIND', 'RADIO_GROUP', { G: 'Goods', S: 'Service' }),
      item('NOTE', 'TEXT'),
      choice('TOWN', 'AUTO_SUGGEST', towns),
    ]),
  ]);
  // The towns are stored by their names, not by the keys PN, AG and KO.
  const stored = { KIND: ['G', 'S', 'S'], NOTE: ['a', 'b', 'c'], TOWN: Object.values(towns) };
  // The form works on the model data it is given, so it gets a clone, and the stored lists stay
  // usable as the expected values.
  const { manager, modelData, field } = await openItems(
    [rows(row, 3)],
    { [row.id]: structuredClone(stored) },
    { forms: [row] },
  );
  const shown = () =>
    Array.from({ length: manager.getNumberOfSubForms(row.id) ?? 0 }, (_, index) =>
      ['KIND', 'NOTE', 'TOWN'].map((id) => field(id, index).shown()).join(),
    );
  expect(shown()).toEqual(['Goods,a,Pune', 'Service,b,Agra', 'Service,c,Kochi']);
  expect([modelData[row.id], manager.model.dataChanged]).toEqual([stored, false]);

  manager.removeAt(0, row.id);
  manager.addNext(row.id);
  // Three empty values joined give ",,", so the added row has taken nothing over from the row that
  // was removed.
  expect([shown(), manager.model.dataChanged]).toEqual([
    ['Service,b,Agra', 'Service,c,Kochi', ',,'],
    true,
  ]);
  await field('KIND', 2).enter('Goods');
  await field('NOTE', 2).enter('z');
  expect(shown()).toEqual(['Service,b,Agra', 'Service,c,Kochi', 'Goods,z,']);
  // TOWN is left out of this comparison, which looks at the two fields that were just entered.
  expect(modelData[row.id]).toMatchObject({ KIND: ['S', 'S', 'G'], NOTE: ['b', 'c', 'z'] });
});

test.each([
  ['', 'top'],
  ['LEFT', 'left'],
])(
  'with the alignment %j, all labels stand at the %s, in groups and rows too',
  async (labelAlignType, side) => {
    // The row is a form of its own, so it gets the alignment separately from the form around it.
    const row = form(newFormId(), [item('ROW_NOTE', 'TEXT')], { labelAlignType });
    const { view } = await openItems(
      [
        item('NOTE', 'TEXT'),
        group('BOX', 'PANEL', [item('BOX_NOTE', 'TEXT')]),
        group('SET', 'FIELD-SET', [item('SET_NOTE', 'TEXT')]),
        rows(row, 1),
      ],
      {},
      { forms: [row], parts: { labelAlignType } },
    );
    // A label whose bottom edge is at or above the top of its input stands at the top. Anything
    // else counts as left, even an item that lacks one of the two parts.
    const sides = [...view.querySelectorAll('.x-form-item')].map((one) => {
      const [label, input] = [...one.children].map((part) => part.getBoundingClientRect());
      return label && input && label.bottom <= input.top ? 'top' : 'left';
    });
    expect(sides).toEqual([side, side, side, side]);
  },
);

test.each(['BUTTON', 'HYPERLINK'])('a double click on a %s deletes one row only', async (type) => {
  const row = form(newFormId(), [item('DROP', type, { plainLbl: 'Drop' }), item('NOTE', 'TEXT')]);
  const modelData = { [row.id]: { NOTE: ['a', 'b', 'c'] } };
  const { manager } = await openItems([rows(row, 3)], modelData, { forms: [row] });
  // The row's index is the last argument but one, so it is read from the end of the arguments.
  manager.registerHandler(VFEC.CLICK, 'DROP', (...given) =>
    manager.removeAt(given.at(-2) as number, row.id),
  );
  // Once the first click has removed row a, the next button can move under the pointer. The second
  // click of the pair must not remove b as well.
  await page.getByText('Drop').first().dblClick();
  expect(modelData[row.id]).toMatchObject({ NOTE: ['b', 'c'] });
  // A separate click afterwards must work again, so the guard may not outlast the double click.
  await page.getByText('Drop').first().click();
  expect(modelData[row.id]).toMatchObject({ NOTE: ['c'] });
});

test('a row whose choice code has taken away shows none', async () => {
  const row = form(newFormId(), [choice('KIND', 'RADIO_GROUP', { G: 'Goods', S: 'Service' })]);
  const { manager, field } = await openItems(
    [rows(row, 2)],
    { [row.id]: { KIND: ['G', 'S'] } },
    { forms: [row] },
  );
  // Row 0 changes from G to S, and row 1 from S to null, which must clear its buttons and not
  // leave Service chosen.
  manager.model.applyModelData({ [row.id]: { KIND: ['S', null] } });
  expect([0, 1].map((index) => field('KIND', index).shown())).toEqual(['Service', '']);
});
