/*
 * Registers browser tests of how a field's value travels between stored data, model, screen and
 * change handler, for whichever kind of field the stage describes. The first sample is what the
 * form opens with, the second what code or the user puts in its place. The stage also decides
 * which tests exist: without 'value' there are none. Inside a test the screen is polled before the
 * model is read, and recorded changes pile up in one mock.
 */
import { expect, test, vi } from 'vitest';
import { VFEC } from '#forms/formEvents';
import { entryOf, type FieldStage, itemId, textOf } from './stage';

export function valueCases(stage: FieldStage): void {
  const { samples, blank = '' } = stage.kind;
  const [first, second] = samples;
  if (!stage.has('value')) return;

  for (const mode of stage.modes) {
    test(`a stored value shows in ${mode} mode, and stays as it is`, async () => {
      const { manager, field, untilShown } = await (await stage.serve()).open(first.stored, {
        mode,
      });
      await untilShown(textOf(first, mode));
      // The comparison takes in the whole model, so a field that rewrites its value for display
      // fails here.
      expect(manager.getModelData()).toEqual({ [itemId]: first.stored });
      expect(manager.model.dataChanged).toBe(false);
      expect(field.messages()).toEqual([]);
    });
  }

  test('a value from code shows, and clearing and reset reach screen and model', async () => {
    const { manager, changed, stored, untilShown } = await stage.open(first.stored);
    await untilShown(first.shown);
    manager.model.setValue(itemId, second.stored);
    await untilShown(second.shown);

    manager.clearValues([itemId]);
    await untilShown(blank);
    expect(stored()).toBe('');

    manager.model.setModelData({ [itemId]: second.stored });
    await untilShown(second.shown);
    manager.model.setModelData({});
    await untilShown(blank);
    // Nothing has emptied the mock, so this one list covers setValue, clearValues and both
    // setModelData calls.
    expect(changed.mock.calls).toEqual(stage.changesByCode(second.stored, undefined, undefined));

    if (stage.has('restart')) {
      manager.reset();
      await untilShown(first.shown);
      expect(stored()).toEqual(first.stored);
    } else {
      // The field is already blank after setModelData({}), so a reset without this new value would
      // prove nothing.
      manager.model.setValue(itemId, second.stored);
      await untilShown(second.shown);
      manager.reset();
      await untilShown(blank);
      // Length zero accepts an empty list as well as an empty string, whereas clearValues above
      // must leave exactly ''.
      expect(stored()).toHaveLength(0);
    }
  });

  if (stage.has('input')) {
    test('what the user enters reaches the model once', async () => {
      const { manager, field, changed, stored, untilShown } = await stage.open(first.stored);
      await untilShown(first.shown);
      await field.enter(entryOf(second));
      await expect.poll(stored).toEqual(second.stored);
      await untilShown(stage.afterEntry(second).shown);
      expect(changed.mock.calls).toEqual([[second.stored, undefined, undefined]]);
      expect(manager.model.dataChanged).toBe(true);
    });
  }

  if (stage.kind.tellsChoice) {
    test('the form hears of a choice in a row once its value is stored', async () => {
      const { openRows, rowsId } = await stage.serve();
      const { manager, fieldAt, changed, untilShown } = await openRows(first.stored);
      await untilShown(first.shown, 1);
      // The check runs inside the handler, because only at that moment does it show that CHANGE
      // came before AFTER_SELECT.
      const chosen = vi.fn(() => expect(changed).toHaveBeenCalledOnce());
      manager.registerHandler(VFEC.AFTER_SELECT, itemId, chosen);
      await fieldAt(1).enter(entryOf(second));
      const given = [manager, VFEC.AFTER_SELECT, itemId, second.stored, 1, rowsId];
      await expect.poll(() => chosen.mock.calls).toEqual([given]);
      // A failed check throws in the handler, where the form may swallow it, so the mock is asked
      // whether the call returned.
      expect(chosen).toHaveReturned();
    });
  }

  test('the second of two rows has a value of its own', async () => {
    const { openRows, rowsId } = await stage.serve();
    const { manager, fieldAt, changed, untilShown } = await openRows(first.stored);
    const untilSecondRowHas = async ({ stored, shown }: Pick<typeof first, 'stored' | 'shown'>) => {
      await untilShown(shown, 1);
      const expected = { [rowsId]: { [itemId]: [first.stored, stored] } };
      await expect.poll(() => manager.getModelData()).toEqual(expected);
      expect(fieldAt(0).shown()).toBe(first.shown);
    };
    await untilShown(first.shown, 0);
    await untilSecondRowHas(first);
    expect(manager.model.dataChanged).toBe(false);

    if (stage.has('input')) {
      await fieldAt(1).enter(entryOf(second));
      await untilSecondRowHas(stage.afterEntry(second));
      expect(changed.mock.calls).toEqual([[second.stored, 1, rowsId]]);
      // Drops the user's entry, so that the list compared below holds only changes by code.
      changed.mockClear();
    }
    manager.clearValues([itemId], false, 1, rowsId);
    await untilSecondRowHas({ stored: '', shown: blank });
    manager.model.setValue(itemId, second.stored, false, 1, rowsId);
    await untilSecondRowHas(second);
    expect(changed.mock.calls).toEqual(stage.changesByCode(second.stored, 1, rowsId));
    // With true in second place clearing brings back first.stored, where false above left ''.
    manager.clearValues([itemId], true, 1, rowsId);
    await untilSecondRowHas(first);
  });
}
