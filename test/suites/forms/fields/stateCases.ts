/*
 * Declares tests of the states of a field: mandatory, hidden, locked, in error and labelled. Each
 * is declared only if the kind has the features that it relies on, so a kind that lacks one gets
 * no such test. The tests change the state through the form manager and read the outcome through
 * the field's driver. They poll where the page or the model may follow later.
 */
import { expect, test } from 'vitest';
import { elementOf } from '../stage';
import { entryOf, type FieldStage, itemId, label } from './stage';

export function stateCases(stage: FieldStage): void {
  const [first, second] = stage.kind.samples;

  if (stage.has('value', 'label', 'emptiness')) {
    test('a mandatory field must be filled, unless it is disabled or hidden', async () => {
      const { manager, field, fill } = await stage.open(undefined, { requiredInd: 'Y' });
      // Opening the form must not complain about the empty field yet, so this is read before the
      // first check of validity.
      expect(field.messages()).toEqual([]);
      expect(manager.isFormValid()).toBe(false);
      // The failed check is expected to bring the focus into the form.
      expect(elementOf(manager).matches(':focus-within')).toBe(true);

      for (const setState of [manager.setEnabledFields, manager.setVisibleFields]) {
        // The methods are taken off the manager for the loop, so `call` has to hand it back as
        // `this`. Each turn ends with the state restored, so the second one starts from an enabled
        // field.
        setState.call(manager, [itemId], false);
        expect(manager.isFormValid()).toBe(true);
        setState.call(manager, [itemId], true);
        expect(manager.isFormValid()).toBe(false);
      }
      await fill(first);
      await expect.poll(() => manager.isFormValid()).toBe(true);
      expect(field.messages()).toEqual([]);
    });
  }

  if (stage.has('sight')) {
    test('a field that starts hidden can be shown and hidden again', async () => {
      const { manager, field } = await stage.open(first.stored, { visibleInd: 'N' });
      expect(field.isShown()).toBe(false);
      manager.setVisibleFields([itemId], true);
      await expect.poll(field.isShown).toBe(true);
      manager.setVisibleFields([itemId], false);
      await expect.poll(field.isShown).toBe(false);
    });
  }

  if (stage.has('input')) {
    test('a field takes no input while it is disabled or read-only', async () => {
      const opened = await stage.open(first.stored, { readOnlyInd: 'Y' });
      const { manager, field, changed, stored, untilShown } = opened;
      // Runs up to twice on the same form. `changed` keeps its calls since the opening, so the
      // second run also covers the switch between the two locks.
      const expectLocked = async () => {
        await untilShown(first.shown);
        await field.attemptInput();
        expect(field.shown()).toBe(first.shown);
        expect(stored()).toEqual(first.stored);
        expect(changed).not.toHaveBeenCalled();
      };
      await expectLocked();
      // Disabling comes before read-only is lifted, so one lock is on at each moment and the
      // second run tests the disabled state alone.
      manager.setEnabledFields([itemId], false);
      manager.setReadOnlyFields([itemId], false);
      // Where lifting read-only also enables the field, it is open by now and there is no lock to
      // test.
      if (!stage.driver.unlocksWithReadOnly) await expectLocked();

      manager.setEnabledFields([itemId], true);
      await field.enter(entryOf(second));
      // That this entry arrives shows that the attempts above failed because of the locks, and not
      // because the field takes no input at all.
      await expect.poll(stored).toEqual(second.stored);
    });
  }

  if (stage.has('message')) {
    test('an error shows once, is tied to its control, and goes with the correction', async () => {
      const { manager, field, fill } = await stage.open();
      // A different message must replace the old one, and the same message given again must not be
      // doubled.
      for (const message of ['Too early.', 'Too late.', 'Too late.']) {
        manager.markInvalid(itemId, message);
      }
      await expect.poll(field.messages).toEqual(['Too late.']);
      expect(field.control()).toHaveAttribute('aria-invalid', 'true');
      expect(field.control()).toHaveAccessibleDescription('Too late.');

      await fill(first);
      await expect.poll(field.messages).toEqual([]);
      // Both a missing attribute and the value `false` pass.
      expect(field.control()).not.toHaveAttribute('aria-invalid', 'true');
      expect(field.control()).not.toHaveAccessibleDescription('Too late.');
    });
  }

  if (stage.has('label')) {
    test('the label names the control, in each row its own', async () => {
      const { openRows, rowsId } = await stage.serve();
      const { manager, fieldAt } = await openRows(first.stored);
      // Only the second row gets a new label, so the first must keep its own. The label is given
      // with a character reference, and must be shown decoded.
      manager.setLabel(itemId, 'Theirs &amp; ours', 1, rowsId);
      for (const [index, name] of [label, 'Theirs & ours'].entries()) {
        await expect.poll(fieldAt(index).label).toBe(name);
        // The pattern is tied to the start alone, so a name that goes on after the label passes
        // too.
        expect(fieldAt(index).control()).toHaveAccessibleName(new RegExp(`^${name}`));
      }
    });
  }
}
