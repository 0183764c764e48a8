/*
 * Declares the cases for repeated rows, and runs each of them for sub-forms and tables with both
 * layouts of model data. `openRows` builds a fresh form, opens it and waits until its rows are
 * drawn. The tests then change rows through the driver, as a user, or through the manager and its
 * model, as a script. They compare what the screen shows with the model data, which must agree
 * after each change.
 */
import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { FormExportManager } from '#forms/export/formExportManager';
import { VFEC } from '#forms/formEvents';
import type { ModelData } from '#forms/model/modelData';
import { equals, form, group, item, mandatory, rows, table, when } from '#server/builders/forms';
import { openMarket } from '../../market/market';
import type { FormDriver } from './driver';
import { newFormId, openForm } from './stage';

/**
 * Turns the goods into the model data of the rows, so that one test can state its expectation for
 * both layouts.
 */
type Shape = (goods: string[]) => unknown;

/**
 * Chair and Lamp become one record with a list: { GOODS: ['Chair', 'Lamp'] }.
 */
const listsByField: Shape = (goods) => ({ GOODS: goods });
/**
 * Chair and Lamp become a record for each row: [{ GOODS: 'Chair' }, { GOODS: 'Lamp' }].
 */
const records: Shape = (goods) => goods.map((GOODS) => ({ GOODS }));

const kinds = [
  ['a sub-form with lists by field', rows, listsByField],
  ['a sub-form with records', rows, records],
  ['a table with records', table, records],
  ['a table with lists by field', table, listsByField],
] as const;

export function rowCases(driver: FormDriver): void {
  describe.each(kinds)('%s', (_kind, repeat, shape) => {
    /** Opens a form with one row for each of the goods. GOODS is mandatory and inside a panel. */
    async function openRows(...goods: string[]) {
      // The id of the row's form is also the key of its rows in the model data, and the id that
      // the manager's row methods take.
      const [formId, rowsId] = [newFormId(), newFormId()];
      const row = form(rowsId, [
        group('BOX', 'PANEL', [mandatory('GOODS', 'TEXT')]),
        item('NOTE', 'TEXT'),
      ]);
      await openMarket({ forms: [form(formId, [repeat(row, goods.length)]), row] });
      const modelData: ModelData = { [rowsId]: shape(goods) };
      const manager = await openForm({ formId, modelData });
      const goodsAt = (index: number) => driver.field(manager, 'GOODS', index);
      // Asks for the number of rows at each call, so a poll follows rows that are added or
      // removed. Without a number, it looks at none.
      const eachRow = <Seen>(look: (index: number) => Seen) =>
        Array.from({ length: manager.getNumberOfSubForms(rowsId) ?? 0 }, (_, index) => look(index));
      const shown = () => eachRow((index) => goodsAt(index).shown());
      await expect.poll(shown).toEqual(goods);
      // `data` is a function because the entry may be replaced as a whole, and a value read here
      // would then be out of date.
      return { manager, rowsId, goodsAt, eachRow, shown, data: () => modelData[rowsId] };
    }

    test('each row shows, takes and reports its own value', async () => {
      const { manager, rowsId, goodsAt, shown, data } = await openRows('Chair', 'Lamp');
      expect(manager.model.dataChanged).toBe(false);
      const changed = vi.fn();
      // Leaves out the form, the event and the item's id, so a call records the value, the row's
      // index and the id of the row's form.
      manager.registerHandler(VFEC.CHANGE, 'GOODS', (_form, _event, _id, ...rest) =>
        changed(...rest),
      );

      await goodsAt(1).enter('Desk');
      manager.model.setValue('GOODS', 'Stool', false, 0, rowsId);
      await expect.poll(shown).toEqual(['Stool', 'Desk']);
      expect(data()).toMatchObject(shape(['Stool', 'Desk']) as object);
      // Only the user's entry is reported. The value that the model sets in row 0 raises no
      // CHANGE.
      expect(changed.mock.calls).toEqual([['Desk', 1, rowsId]]);
    });

    test('the rows after a removed one move up, on the screen and in the model', async () => {
      const { manager, rowsId, goodsAt, shown, data } = await openRows('Chair', 'Lamp', 'Desk');
      manager.removeAt(0, rowsId);
      expect(manager.model.dataChanged).toBe(true);
      // Three rows less the first one make two, so the new row is the third and starts empty.
      manager.addNext(rowsId);
      await expect.poll(shown).toEqual(['Lamp', 'Desk', '']);

      // Entries in the moved rows show that the model uses the new indexes too: Shelf must replace
      // Desk at index 1, not the Lamp that was there before.
      await goodsAt(1).enter('Shelf');
      await goodsAt(2).enter('Stool');
      expect(data()).toMatchObject(shape(['Lamp', 'Shelf', 'Stool']) as object);

      // Undoes the removal, the added row and the entries together, back to the data that the form
      // opened with.
      manager.resetSubForms();
      await expect.poll(shown).toEqual(['Chair', 'Lamp', 'Desk']);
      expect(data()).toMatchObject(shape(['Chair', 'Lamp', 'Desk']) as object);
    });

    test('a script may name a row by a text', async () => {
      const { manager, rowsId, shown } = await openRows('Chair', 'Lamp', 'Desk');
      // The cast lets a text through the types. It must act as the number 1 in any sum, since '1'
      // + 1 gives '11' in JavaScript.
      const second = '1' as unknown as number;
      manager.model.setValue('GOODS', 'Stool', false, second, rowsId);
      await expect.poll(shown).toEqual(['Chair', 'Stool', 'Desk']);
      manager.removeAt(second, rowsId);
      await expect.poll(shown).toEqual(['Chair', 'Desk']);
    });

    test('rows that code empties as a whole show nothing, and take new values', async () => {
      const { manager, rowsId, goodsAt, shown, data } = await openRows('Chair', 'Lamp');
      manager.clearValues([rowsId]);
      await expect.poll(shown).toEqual(['', '']);
      await goodsAt(1).enter('Desk');
      // Looks for the text alone, so the check doesn't depend on the layout of the emptied rows.
      expect(JSON.stringify(data())).toContain('Desk');
      expect(shown()).toEqual(['', 'Desk']);
    });

    test('conditions hold in rows that are reset, and in those that code sets at once', async () => {
      const [formId, rowsId] = [newFormId(), newFormId()];
      const row = form(rowsId, [item('GOODS', 'TEXT'), item('NOTE', 'TEXT', { visibleInd: 'N' })]);
      // The condition belongs to the outer form but is judged for each row, so NOTE shows only
      // beside a Lamp.
      const conditions = [when([equals('GOODS', 'Lamp')], { NOTE: 'show' })];
      await openMarket({ forms: [form(formId, [repeat(row, 2)], { conditions }), row] });
      const modelData = { [rowsId]: shape(['Chair', 'Lamp']) };
      const manager = await openForm({ formId, modelData });
      const showsNotes = () =>
        [0, 1].map((index) => manager.findField('NOTE', index, rowsId)?.isVisible?.());
      await expect.poll(showsNotes).toEqual([false, true]);
      manager.resetSubForms();
      // There is no poll here or after `reset`: the conditions must already hold when the call
      // returns.
      expect(showsNotes()).toEqual([false, true]);
      manager.reset();
      expect(showsNotes()).toEqual([false, true]);
      // Without an index, the value replaces the data of all rows at once.
      manager.model.setValue(rowsId, shape(['Lamp', 'Lamp']));
      await expect.poll(showsNotes).toEqual([true, true]);
    });

    test('every row is checked and marked by itself', async () => {
      const { manager, rowsId, goodsAt, eachRow } = await openRows('', 'Lamp', '');
      // A row counts as marked when its GOODS has a message. The first and the last row are empty,
      // so only the middle one stays unmarked.
      const marks = () => eachRow((index) => goodsAt(index).message() !== '');
      expect(manager.isFormValid()).toBe(false);
      await expect.poll(marks).toEqual([true, false, true]);

      await goodsAt(0).enter('Chair');
      // Row 2 is still empty, so the form stays invalid until that field is hidden. A hidden
      // mandatory field isn't checked.
      expect(manager.isFormValid()).toBe(false);
      manager.setVisibleFields(['GOODS'], false, 2, rowsId);
      expect(manager.isFormValid()).toBe(true);
    });

    test('an export names what all rows show, without the removed and hidden ones', async () => {
      // The replacement keeps the export from running and records the arguments that it would get.
      const exported = vi.spyOn(FormExportManager.prototype, 'formExport').mockReturnValue();
      onTestFinished(() => exported.mockRestore());
      const { manager, rowsId, goodsAt, shown } = await openRows('Chair', 'Lamp', 'Desk');
      await goodsAt(1).enter('Shelf');
      manager.removeAt(0, rowsId);
      await expect.poll(shown).toEqual(['Shelf', 'Desk']);
      manager.model.setValue('GOODS', 'Stool', false, 1, rowsId);
      // Returns one entry for each export so far, so every expectation below repeats the earlier
      // results and adds one.
      const printed = () =>
        exported.mock.calls.map(([, record]) => {
          // One entry stands for GOODS in all rows, with the shown values joined. If it is marked
          // as not visible, it counts as undefined.
          const entry = record?.SVC[`${rowsId}|||GOODS`];
          return entry?.VISIBLE_IND === 'N' ? undefined : entry?.screenViewData;
        });
      manager.exportForForms('PDF');
      await expect.poll(printed).toEqual(['Shelf, Stool']);

      manager.setVisibleFields(['GOODS'], false, 1, rowsId);
      manager.exportForForms('PDF');
      await expect.poll(printed).toEqual(['Shelf, Stool', 'Shelf']);

      // Removes Shelf, which leaves only the hidden Stool, so the export has nothing to show for
      // GOODS.
      manager.removeAt(0, rowsId);
      manager.exportForForms('PDF');
      await expect.poll(printed).toEqual(['Shelf, Stool', 'Shelf', undefined]);
    });

    test('data that comes later shows in the rows, and a table counts them anew', async () => {
      const { manager, rowsId, shown } = await openRows('Chair', 'Lamp');
      manager.model.applyModelData({ [rowsId]: shape(['Desk', 'Shelf', 'Stool']) }, true);
      // A sub-form doesn't add a row for the third record by itself, while a table takes its
      // number of rows from the data.
      if (repeat === rows) manager.addNext(rowsId);
      await expect.poll(shown).toEqual(['Desk', 'Shelf', 'Stool']);
    });
  });
}
