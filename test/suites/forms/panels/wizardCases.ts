/*
 * Declares the wizard cases, which run on tabs that the parts from `asWizard` turn into steps.
 * Each test opens the tabs through `openTabs`, acts on them as a user would, and compares the
 * active tab with the events that the form's manager passed to its handlers. What differs between
 * bindings, such as the text of the back button, comes from the driver.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { options } from '#core/options';
import { VFEC } from '#forms/formEvents';
import { item } from '#server/builders/forms';
import type { PanelsDriver } from './driver';
import { asWizard, nameAndCity, openTabs } from './tabStage';

export function wizardCases(driver: PanelsDriver): void {
  // Both rows expect Tab 2 and no submit: with two steps, the second tap could reach Submit, and
  // with three, it could reach the third step.
  test.each([
    ['the last step does not send it', nameAndCity],
    ['another step does not go past it', [...nameAndCity, [item('DAY', 'TEXT')]]],
  ])('a double tap on the way to %s', async (_, steps) => {
    const { manager, active } = await openTabs(driver, steps, { parts: asWizard() });
    const submit = vi.fn();
    manager.registerHandler(VFEC.WIZARD_SUBMIT, 'TABS', submit);
    await page.getByRole('button', { name: 'Next' }).dblClick();
    expect([active(), submit.mock.calls.length]).toEqual(['Tab 2', 0]);
  });

  test('each step is checked, and asks handlers of its own', async () => {
    options.form.validateWizardStepChange = true;
    // The option is shared by the tests of this page, so it goes back even if an expectation
    // fails.
    onTestFinished(() => {
      options.form.validateWizardStepChange = false;
    });
    const { manager, ids, view, head, press, active, field } = await openTabs(driver, nameAndCity, {
      panel: { validOnSwitchInd: 'Y' },
      parts: asWizard({ isClickEnabled: 'N' }),
    });
    const heard: unknown[] = [];
    const { BEFORE_TAB_CHANGE, BEFORE_STEP_CHANGE, AFTER_STEP_CHANGE, WIZARD_SUBMIT } = VFEC;
    for (const event of [BEFORE_TAB_CHANGE, BEFORE_STEP_CHANGE, AFTER_STEP_CHANGE, WIZARD_SUBMIT]) {
      manager.registerHandler(event, 'TABS', (form, ...given) => {
        expect(form).toBe(manager);
        heard.push([event, ...given.filter((value) => value !== undefined)]);
      });
    }
    const buttons = () =>
      [...view.querySelectorAll('button')].flatMap((button) =>
        button.checkVisibility() ? button.textContent : [],
      );
    expect(buttons()).toEqual(['Next']);
    manager.setEnabledTabs('TABS', [ids[1]], true);
    // An enabled tab still doesn't open from its head, because `isClickEnabled` is 'N'.
    await userEvent.click(head('Tab 2'), { force: true });
    await press('Next');
    expect([active(), field('NAME').message() !== '']).toEqual(['Tab 1', true]);

    await field('NAME').enter('Asha');
    await press('Next');
    expect([active(), buttons()]).toEqual(['Tab 2', [driver.backText, 'Submit']]);
    expect(document.activeElement).toHaveAccessibleName('Tab 2');
    await press('Submit');
    // Each press of Next asks once, also the one that the empty NAME stops. BEFORE_TAB_CHANGE is
    // registered but must not be heard.
    const step = [BEFORE_STEP_CHANGE, ids[1], ids[0], 1, 0];
    expect(heard).toEqual([step, step, [AFTER_STEP_CHANGE], [WIZARD_SUBMIT]]);

    await userEvent.click(head('Tab 1'), { force: true });
    expect(active()).toBe('Tab 2');
    await press(driver.backText ?? '');
    expect(active()).toBe('Tab 1');
  });
}
