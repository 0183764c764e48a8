/*
 * Checks sub-forms that repeat as rows, and that each value stays with its row when rows are
 * added, removed, hidden or locked. For plain rows the data holds one list per item, with the row
 * as index; for a table it holds one object per row. Rows are addressed by an index and the
 * sub-form's id, and the indexes after a removed row move down by one. Most tests start from
 * openRows, while those for tables and double taps build their own form.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VFEC } from '#forms/formEvents';
import type { ModelData } from '#forms/model/modelData';
import { choice, form, item, rows, table } from '#server/builders/forms';
import { newFormId } from '../suites/forms/stage';
import { openItems } from './openItems';

/**
 * The key is stored and the text is shown, so choosing Goods stores G.
 */
const kinds = { G: 'Goods', S: 'Service' };

/** Opens a form with two rows of KIND, NOTE and DAY, and a second sub-form, which also has a NOTE. */
async function openRows() {
  const ids = { rows: newFormId(), more: newFormId() };
  const row = form(ids.rows, [
    choice('KIND', 'RADIO_GROUP', kinds),
    item('NOTE', 'TEXT'),
    item('DAY', 'DATE'),
  ]);
  const more = form(ids.more, [item('NOTE', 'TEXT')]);
  // DAY and the second sub-form have no stored values, so their lists do not exist at first.
  const data: ModelData = { [ids.rows]: { KIND: ['G', 'S'], NOTE: ['a', 'b'] } };
  const opened = await openItems([rows(row, 2), rows(more, 2)], data, { forms: [row, more] });
  // The lists are looked up at each call, so a list that has been replaced is seen too.
  const lists = () => data[ids.rows] as Record<string, unknown[]>;
  return { ...opened, ids, lists };
}

test('stored rows show, and each takes what is chosen in it', async () => {
  const { manager, view, field, ids, lists, modelData } = await openRows();
  // Rows of one sub-form share the same id in the page, so they are found by attribute, as a
  // lookup by id would give just one.
  expect(view.querySelectorAll(`[id="${ids.rows}"]`)).toHaveLength(2);
  const shown = (id: string) => [0, 1].map((index) => field(id, index).shown());
  expect([shown('KIND'), shown('NOTE')]).toEqual([
    ['Goods', 'Service'],
    ['a', 'b'],
  ]);
  expect(manager.model.dataChanged).toBe(false);

  await field('KIND', 1).enter('Goods');
  expect(lists().KIND).toEqual(['G', 'G']);
  expect(shown('KIND')).toEqual(['Goods', 'Goods']);
  await field('DAY', 1).enter('05/03/2026');
  // The list for DAY comes into being with this entry, so the poll has to bear its absence.
  await expect.poll(() => lists().DAY?.[1]).toBe('05/03/2026');
  // A value from a row must not land beside the sub-forms at the top of the data.
  expect(modelData).not.toHaveProperty('DAY');
});

test('rows come and go with their values, and the last one can be filled anew', async () => {
  const { manager, view, field, ids, lists } = await openRows();
  manager.addNext(ids.rows);
  await field('NOTE', 2).enter('c');
  manager.removeAt(0, ids.rows);
  expect(lists().NOTE).toEqual(['b', 'c']);
  // Rows are numbered anew: the former third is now called 2. The other sub-form also has a row 2,
  // hence the first match.
  const second = page.elementLocator(view).getByRole('group', { name: '2' }).first();
  await expect.element(second.getByRole('textbox').first()).toHaveValue('c');

  // The later row goes first, so the index of the other stays right.
  manager.removeAt(1, ids.rows);
  manager.removeAt(0, ids.rows);
  expect(manager.getNumberOfSubForms(ids.rows)).toBe(0);
  // With no row left there is none to copy from, and the new row must still take a value.
  manager.addNext(ids.rows);
  await field('NOTE').enter('e');
  expect(lists().NOTE).toEqual(['e']);
  expect(view.querySelectorAll(`[id="${ids.rows}"]`)).toHaveLength(1);
});

test('a mark by code finds the one field in a row of its sub-form', async () => {
  const { manager, view, ids } = await openRows();
  // Without a sub-form's id, the index counts the rows of the whole form.
  expect(manager.findField('NOTE', 1)).toBe(manager.findField('NOTE', 1, ids.rows));
  // NOTE stands in four rows of two sub-forms, so only the index together with the id names a
  // single field.
  manager.markInvalid('NOTE', 'WRONG', 1, ids.more);
  const marked = view.querySelectorAll('[aria-invalid="true"]');
  expect(marked).toHaveLength(1);
  expect(view.querySelectorAll(`[id="${ids.more}"]`)[1]).toContainElement(marked[0] as HTMLElement);
});

test('a sub-form is hidden and shown as a whole, with the rows that come meanwhile', async () => {
  const { manager, field, ids } = await openRows();
  const shown = () => [0, 1, 2].map((index) => field('NOTE', index).isShown());
  manager.setVisibleFields([ids.rows], false);
  manager.addNext(ids.rows);
  expect(shown()).toEqual([false, false, false]);
  // This hides one field while its whole sub-form is hidden. The setting must survive, so showing
  // the sub-form leaves just this NOTE out.
  manager.setVisibleFields(['NOTE'], false, 1, ids.rows);
  manager.setVisibleFields([ids.rows], true);
  expect(shown()).toEqual([true, false, true]);
});

test('the user adds rows to a table and removes them', async () => {
  const row = form(newFormId(), [item('GOODS', 'TEXT'), item('COUNT', 'TEXT')]);
  const data: ModelData = { [row.id]: [{ GOODS: 'Chair', COUNT: '1' }] };
  const { manager, view, field } = await openItems([table(row, 1, { maxLength: '5' })], data, {
    forms: [row],
  });
  const tap = (text: string, way: 'click' | 'dblClick' = 'click') =>
    userEvent[way](
      [...view.querySelectorAll('button')].find((one) => one.textContent === text) as Element,
    );
  await tap('Add Next');
  await field('GOODS', 1).enter('Desk');
  // After the first click Desk moves up under the pointer. The second click of the pair must not
  // remove it as well.
  await tap('Remove', 'dblClick');
  expect(data[row.id]).toEqual([{ GOODS: 'Desk', COUNT: '' }]);
  expect(field('GOODS').shown()).toBe('Desk');
  await tap('Remove');
  expect(data[row.id]).toEqual([]);
  await tap('Add Next');
  expect(data[row.id]).toEqual([{ GOODS: '', COUNT: '' }]);

  const openButtons = () => view.querySelectorAll('button:enabled').length;
  manager.setReadOnlyFields([row.id], true);
  manager.addNext(row.id);
  // The row added while the table is locked must be locked too.
  expect(openButtons()).toBe(0);
  manager.setReadOnlyFields([row.id], false);
  // The table has two rows now: Add Next and one Remove in each row make three.
  expect(openButtons()).toBe(3);
});

test.each(['BUTTON', 'HYPERLINK'])('a double tap on a %s deletes one row only', async (type) => {
  const row = form(newFormId(), [item('DROP', type, { plainLbl: 'Drop' }), item('NOTE', 'TEXT')]);
  const data: ModelData = { [row.id]: { NOTE: ['a', 'b', 'c'] } };
  const { manager } = await openItems([rows(row, 3)], data, { forms: [row] });
  const removed = vi.fn((index: number) => manager.removeAt(index, row.id));
  // The row's index is the last but one of the handler's arguments.
  manager.registerHandler(VFEC.CLICK, 'DROP', (...given) => removed(given.at(-2) as number));
  // The detail of a click is its count, so 2 marks the second click of a double tap. The buttons
  // are looked up afresh for each tap, as removals shift them.
  const tap = (index: number, detail: number) =>
    page
      .getByText('Drop')
      .elements()
      [index]?.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, detail }));
  tap(0, 1);
  await expect.poll(() => removed).toHaveBeenCalledOnce();
  // The first tap removed a, so this one falls on b and must be ignored because of its count. The
  // next tap is a new one on the second row and removes c, which leaves b after two calls.
  tap(0, 2);
  tap(1, 1);
  await expect.poll(() => removed).toHaveBeenCalledTimes(2);
  expect((data[row.id] as ModelData).NOTE).toEqual(['b']);
});
