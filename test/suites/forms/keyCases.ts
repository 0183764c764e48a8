/*
 * Checks where the keyboard focus lands when leaving one text field changes which other fields can
 * be used. The handlers lock, unlock or hide fields on CHANGE, so the next stop is settled only
 * while the user is already on the way. Both tests type real keys and then read the model, since a
 * text that lands in the wrong field shows up there.
 */
import { expect, onTestFinished, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { VFEC } from '#forms/formEvents';
import { choice, form, item } from '#server/builders/forms';
import { openMarket } from '../../market/market';
import type { FormDriver } from './driver';
import { elementOf, newFormId, openForm } from './stage';

export function keyCases(driver: FormDriver): void {
  test('the tab key leads into a field that the text before it has unlocked, and leaves its mark', async () => {
    const formId = newFormId();
    const items = ['DETAIL', 'VALUE', 'NOTE'].map((id) => item(id, 'TEXT'));
    // The order becomes DETAIL, FRAGILE, VALUE, NOTE. The box is hidden at first, so Tab has to
    // pass over it to VALUE.
    items.splice(1, 0, choice('FRAGILE', 'CHECKBOX', { Y: 'Fragile' }));
    await openMarket({ forms: [form(formId, items)] });
    const manager = await openForm({ formId, modelData: {} });
    manager.setVisibleFields(['FRAGILE'], false);
    manager.setEnabledFields(['VALUE'], false);
    manager.registerHandler(VFEC.CHANGE, 'DETAIL', () => {
      manager.setEnabledFields(['VALUE'], manager.model.getValue('DETAIL') !== '');
      manager.markInvalid('DETAIL', 'Too vague');
    });
    const detail = elementOf(manager).querySelector('[name="DETAIL"]');
    await userEvent.click(detail as Element);
    await userEvent.keyboard('Weight{Tab}12 kg{Tab}Too heavy{Tab}');
    const { DETAIL, VALUE, NOTE } = manager.getModelData();
    expect([DETAIL, VALUE, NOTE]).toEqual(['Weight', '12 kg', 'Too heavy']);
    expect(driver.field(manager, 'DETAIL').message()).toBe('Too vague');

    // The key of a phone's keyboard that leads on raises no event, and passes over boxes. A press on a field leads there,
    // whatever it unlocks.
    manager.setVisibleFields(['FRAGILE'], true);
    const control = (id: string) =>
      elementOf(manager).querySelector(`[name="${id}"]`) as HTMLElement;
    const goOn = async (leave: () => unknown) => {
      manager.setEnabledFields(['VALUE'], false);
      // Each run adds one more "!", so DETAIL really changes and its handler unlocks VALUE again.
      await userEvent.fill(control('DETAIL'), `${manager.model.getValue('DETAIL')}!`);
      await leave();
      return (document.activeElement as HTMLInputElement).name;
    };
    // Focus that moves without a press is sent back from NOTE to VALUE, the nearer field that has
    // just been unlocked.
    expect(await goOn(() => control('NOTE').focus())).toBe('VALUE');
    expect(await goOn(() => userEvent.click(control('NOTE')))).toBe('NOTE');
    const correctAndLeave = () => {
      // The input event falls between press and focus. It must not make the form forget that the
      // user pressed on NOTE.
      control('NOTE').dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
      control('DETAIL').dispatchEvent(new InputEvent('input', { bubbles: true }));
      control('NOTE').focus();
    };
    expect(await goOn(correctAndLeave)).toBe('NOTE');
  });

  test('the tab key leads past a field that the text before it has locked or hidden', async () => {
    const formId = newFormId();
    const items = ['CODE', 'NAME', 'TOWN', 'NOTE', 'END'].map((id) => item(id, 'TEXT'));
    await openMarket({ forms: [form(formId, [...items, item('SEND', 'BUTTON')])] });
    const manager = await openForm({ formId, modelData: {} });
    manager.registerHandler(VFEC.CHANGE, 'CODE', () => {
      manager.setEnabledFields(['NAME'], false);
      manager.setVisibleFields(['TOWN'], false);
    });
    manager.registerHandler(VFEC.CHANGE, 'END', () => manager.setEnabledFields(['NOTE'], false));
    await userEvent.click(elementOf(manager).querySelector('[name="CODE"]') as Element);
    // A1 locks NAME and hides TOWN, so "Fragile" lands in NOTE and "Today" in END. Leaving END
    // locks NOTE, so Shift+Tab runs back to CODE, where B2 replaces A1. The last Tab leads to END
    // again.
    await userEvent.keyboard('A1{Tab}Fragile{Tab}Today{Shift>}{Tab}{/Shift}B2{Tab}');
    expect(manager.getModelData()).toMatchObject({ CODE: 'B2', NOTE: 'Fragile', END: 'Today' });

    // What comes behind the form belongs to something else. A form that waits for the server is locked as a whole.
    const behind = document.body.appendChild(document.createElement('input'));
    onTestFinished(() => behind.remove());
    manager.registerHandler(VFEC.CHANGE, 'END', () => manager.setEnabledFields(['SEND'], false));
    // With SEND locked as END is left, no field of the form follows, and the browser's own next
    // stop would be the input behind it.
    await userEvent.keyboard('Tomorrow{Tab}');
    expect(document.activeElement).not.toBe(behind);
    const wait = () => elementOf(manager).setAttribute('inert', '');
    manager.registerHandler(VFEC.CHANGE, 'CODE', wait);
    await userEvent.click(elementOf(manager).querySelector('[name="CODE"]') as Element);
    await userEvent.keyboard('C3{Tab}');
    expect(document.activeElement).not.toBe(behind);
  });
}
