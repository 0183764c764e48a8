import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { VFEC } from '#forms/formEvents';
import { form, item } from '#server/builders/forms';
import { openMarket } from '../../market/market';
import type { FormDriver } from './driver';
import { elementOf, newFormId, openForm } from './stage';

export function keyCases(driver: FormDriver): void {
  test('the tab key leads into a field that the text before it has unlocked, and leaves its mark', async () => {
    const formId = newFormId();
    const items = ['DETAIL', 'VALUE', 'NOTE'].map((id) => item(id, 'TEXT'));
    await openMarket({ forms: [form(formId, items)] });
    const manager = await openForm({ formId, modelData: {} });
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

    // Without the first text the second field is locked again, so the key leads past it.
    await userEvent.click(detail as Element);
    await userEvent.keyboard('{Control>}a{/Control}{Delete}{Tab}Returned');
    expect(document.activeElement).toHaveProperty('value', 'Returned');
    expect(document.activeElement).toHaveProperty('name', 'NOTE');

    // The key of a phone's keyboard that leads on raises no event. A press on a field leads there, whatever it unlocks.
    const control = (id: string) =>
      elementOf(manager).querySelector(`[name="${id}"]`) as HTMLElement;
    const goOn = async (leave: () => unknown) => {
      manager.setEnabledFields(['VALUE'], false);
      await userEvent.fill(control('DETAIL'), `${manager.model.getValue('DETAIL')}!`);
      await leave();
      return (document.activeElement as HTMLInputElement).name;
    };
    expect(await goOn(() => control('NOTE').focus())).toBe('VALUE');
    expect(await goOn(() => userEvent.click(control('NOTE')))).toBe('NOTE');
    const correctAndLeave = () => {
      control('NOTE').dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
      control('DETAIL').dispatchEvent(new InputEvent('input', { bubbles: true }));
      control('NOTE').focus();
    };
    expect(await goOn(correctAndLeave)).toBe('NOTE');
  });
}
