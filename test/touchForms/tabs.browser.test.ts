/*
 * Checks forms divided into tabs or wizard steps on a touch screen: which tab is open, which
 * fields are checked, and how the heads are laid out. The forms come from openTabs, whose tap and
 * press act as the user does, while active names the open tab. Some tests also change the tabs
 * through the manager, and the open tab and the buttons must follow.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { FormPanel } from '#kit/fields/form/formPanel';
import type { LibFormWrapper } from '#kit/fields/form/formWrapper';
import { item, mandatory } from '#server/builders/forms';
import { asWizard, nameAndCity, openTabs } from '../suites/forms/panels/tabStage';
import { touch } from '../suites/touch/forms/driver';

test('a tap opens a tab, and its fields are checked only while it is open', async () => {
  const contents = ['NAME', 'CITY'].map((id) => [mandatory(id, 'TEXT')]);
  const { manager, tap, active, field, ids } = await openTabs(touch, contents);
  expect([field('NAME').isShown(), field('CITY').isShown()]).toEqual([true, false]);
  await field('NAME').enter('Asha');
  // CITY is mandatory and empty, but its tab is closed, so the form counts as valid until Tab 2
  // opens.
  expect(manager.isFormValid()).toBe(true);

  await tap('Tab 2');
  expect([active(), field('NAME').isShown(), field('CITY').isShown()]).toEqual([
    'Tab 2',
    false,
    true,
  ]);
  expect(manager.isFormValid()).toBe(false);

  // The check of the whole form opens the tab with the fault.
  await tap('Tab 1');
  const wrapper = manager.wrapper as unknown as LibFormWrapper;
  const panel = wrapper.getForm()[0]?.parentCt as FormPanel;
  expect(panel.doValidate()).toBe(false);
  expect(active()).toBe('Tab 2');
  expect(manager.validateFormPanelTabs([ids[0]], 'NONE')).toBe(false);
});

test('heads that are too wide for one line stand above their own tabs', async () => {
  const { titles, head, tap, field } = await openTabs(
    touch,
    ['A', 'B', 'C', 'D', 'E', 'F'].map((id) => [item(id, 'TEXT')]),
  );
  const heads = () => titles().map((title) => head(title));
  const bottomOf = (element: Element) => element.getBoundingClientRect().bottom;
  await tap('Tab 2');
  // The bottoms equal their own sorted list only if the heads follow one another down the page.
  await expect
    .poll(() => heads().map(bottomOf))
    .toEqual(
      heads()
        .map(bottomOf)
        .sort((a, b) => a - b),
    );
  const [second = 0, third = 0] = heads().slice(1).map(bottomOf);
  const input = bottomOf(field('B').control());
  expect(field('B').isShown()).toBe(true);
  // The input of B lies below its own head and above the head of the third tab.
  expect([second < input, input < third]).toEqual([true, true]);
});

test('a wizard goes on when code removes its steps', async () => {
  const { manager, press, active, ids } = await openTabs(
    touch,
    ['A', 'B', 'C', 'D'].map((id) => [item(id, 'TEXT')]),
    { parts: asWizard() },
  );
  await press('Next');
  // The first step is disabled and the open second one removed, so the wizard has to move on to
  // Tab 3 and cannot fall back to Tab 1.
  manager.setEnabledTabs('TABS', [ids[0]], false);
  manager.removeTab('TABS', ids[1]);
  expect(active()).toBe('Tab 3');
  await press('Next');
  expect(active()).toBe('Tab 4');
  await press('Back');

  // The open step has become the last one.
  expect(page.getByRole('button', { name: 'Submit' }).query()).toBeNull();
  // Back has led to Tab 3. Without Tab 4 it is the last step, so Submit must appear without
  // another move.
  manager.removeTab('TABS', ids[3]);
  expect(page.getByRole('button', { name: 'Submit' }).query()).not.toBeNull();
});

test('a tap counts although the message above its target goes', async () => {
  const { field, press, active } = await openTabs(touch, nameAndCity, {
    panel: { validOnSwitchInd: 'Y' },
    parts: asWizard(),
  });
  await userEvent.click(field('NAME').control());
  // Leaving the empty field brings up the message that the next steps need.
  await userEvent.tab();
  await expect.poll(() => field('NAME').message()).not.toBe('');
  await userEvent.fill(field('NAME').control(), 'Asha');
  // The filled field still has the focus, so this tap also ends the entry. If the message goes at
  // that moment, the button moves, and the tap must still reach it.
  await press('Next');
  expect(active()).toBe('Tab 2');
});
