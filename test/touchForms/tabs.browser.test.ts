import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { options } from '#core/options';
import { VFEC } from '#forms/formEvents';
import type { FormPanel } from '#kit/fields/form/formPanel';
import type { LibFormWrapper } from '#kit/fields/form/formWrapper';
import {
  type Form,
  type FormParts,
  form,
  group,
  type Item,
  item,
  mandatory,
  subForm,
} from '#server/builders/forms';
import { newFormId } from '../suites/forms/stage';
import { openItems } from './openItems';

interface Setup {
  panel?: object;
  parts?: FormParts;
  others?: Form[];
}

/** Opens a form whose tabs hold these items, and are labelled "Tab 1" and so on. */
async function openTabs(contents: Item[][], { panel, parts, others = [] }: Setup = {}) {
  const tabs = contents.map((items, index) =>
    form(newFormId(), items, { formTitle: `Tab ${index + 1}` }),
  );
  const items = [
    group(
      'TABS',
      'TABPANEL',
      tabs.map((tab) => subForm(tab)),
      panel,
    ),
  ];
  const opened = await openItems(items, {}, { forms: [...tabs, ...others], parts });
  const heads = () => [...opened.view.querySelectorAll<HTMLElement>('[role="tab"]')];
  return {
    ...opened,
    ids: tabs.map(({ id }) => id) as [string, string, string, string],
    wrapper: opened.manager.wrapper as unknown as LibFormWrapper,
    tap: (text: string) => page.getByText(text, { exact: true }).click(),
    active: () => heads().find(({ ariaSelected }) => ariaSelected === 'true')?.textContent,
    heads,
  };
}

const nameAndCity = [[mandatory('NAME', 'TEXT')], [mandatory('CITY', 'TEXT')]];

test('a tap opens a tab, and its fields are checked only while it is open', async () => {
  const { manager, wrapper, tap, active, field, ids } = await openTabs(nameAndCity);
  expect([field('NAME').isShown(), field('CITY').isShown()]).toEqual([true, false]);
  await field('NAME').enter('Asha');
  expect(manager.isFormValid()).toBe(true);

  await tap('Tab 2');
  expect([active(), field('NAME').isShown(), field('CITY').isShown()]).toEqual([
    'Tab 2',
    false,
    true,
  ]);
  expect(manager.isFormValid()).toBe(false);

  // The check of the whole form shows the tab that has the fault.
  await tap('Tab 1');
  const panel = wrapper.getForm()[0]?.parentCt as FormPanel;
  expect(panel.doValidate()).toBe(false);
  expect(active()).toBe('Tab 2');
  expect(manager.validateFormPanelTabs([ids[0]], 'NONE')).toBe(false);
});

test('a handler, a fault and a disabled tab each hold the user', async () => {
  const { manager, tap, active, field, ids } = await openTabs(nameAndCity, {
    panel: { validOnSwitchInd: 'Y' },
  });
  await tap('Tab 2');
  expect([active(), field('NAME').message() !== '']).toEqual(['Tab 1', true]);
  await field('NAME').enter('Asha');

  const before = vi.fn(() => false);
  manager.registerHandler(VFEC.BEFORE_TAB_CHANGE, 'TABS', before);
  await tap('Tab 2');
  expect(active()).toBe('Tab 1');
  expect(before.mock.calls).toEqual([[manager, ids[1], ids[0], undefined, undefined]]);
  before.mockReturnValue(true);

  manager.setEnabledTabs('TABS', [ids[1]], false);
  manager.setActiveTab('TABS', ids[1]);
  expect(active()).toBe('Tab 1');
  manager.setEnabledTabs('TABS', [ids[1]], true);
  await tap('Tab 2');
  expect(active()).toBe('Tab 2');
});

test('a text that is still being typed is stored before a handler hears of the next tab', async () => {
  const { manager, control, modelData, ids, active } = await openTabs(nameAndCity);
  const before = vi.fn(() => modelData.NAME);
  manager.registerHandler(VFEC.BEFORE_TAB_CHANGE, 'TABS', before);
  await userEvent.fill(control('NAME'), 'Asha');
  manager.setActiveTab('TABS', ids[1]);
  expect([before.mock.results[0]?.value, active()]).toEqual(['Asha', 'Tab 2']);
});

test("the handlers of a tab's form have a say in its check", async () => {
  const { manager, ids, field } = await openTabs(nameAndCity);
  const check = () => manager.validateFormPanelTabs([ids[0]], 'TABS');
  manager.registerHandler(VFEC.PRE_VALIDATE, ids[0], () => true);
  expect([check(), field('NAME').message()]).toEqual([true, '']);
  manager.registerHandler(VFEC.PRE_VALIDATE, ids[0], () => ({ defaultValidation: true }));
  expect(check()).toBe(false);
  manager.registerHandler(VFEC.POST_VALIDATE, ids[0], () => true);
  expect(check()).toBe(true);
});

test('tabs come and go, and the others keep what was typed', async () => {
  const added = form(newFormId(), [item('PHONE', 'TEXT')], { formTitle: 'Tab 3' });
  const { manager, field, heads, ids, active } = await openTabs(nameAndCity, { others: [added] });
  await field('NAME').enter('Asha');
  manager.addTab('TABS', { formId: added.id });
  await expect.poll(active).toBe('Tab 3');
  expect(field('PHONE').isShown()).toBe(true);

  manager.removeTab('TABS', added.id);
  manager.removeTab('TABS', ids[1]);
  expect(heads().map(({ textContent }) => textContent)).toEqual(['Tab 1']);
  expect(manager.findField('CITY')).toBeNull();
  expect([active(), field('NAME').shown()]).toEqual(['Tab 1', 'Asha']);
});

test('heads that are too wide for one line stand above their own tabs', async () => {
  const { heads, tap, field, control } = await openTabs(
    ['A', 'B', 'C', 'D', 'E', 'F'].map((id) => [item(id, 'TEXT')]),
  );
  const bottomOf = (element: Element) => element.getBoundingClientRect().bottom;
  await tap('Tab 2');
  await expect
    .poll(() => heads().map(bottomOf))
    .toEqual(
      heads()
        .map(bottomOf)
        .sort((a, b) => a - b),
    );
  const [second = 0, third = 0] = heads().slice(1).map(bottomOf);
  const input = bottomOf(control('B'));
  expect(field('B').isShown()).toBe(true);
  expect([second < input, input < third]).toEqual([true, true]);
});

test('a wizard leads from step to step, and its last button tells the form', async () => {
  onTestFinished(() => void Object.assign(options.form, { validateWizardStepChange: false }));
  options.form.validateWizardStepChange = true;
  const { manager, tap, active, field, ids } = await openTabs(nameAndCity, {
    panel: { validOnSwitchInd: 'Y' },
    parts: { jsonConf: JSON.stringify({ wizard: { TABS: { isClickEnabled: 'N' } } }) },
  });
  const steps = vi.fn();
  const submit = vi.fn();
  manager.registerHandler(VFEC.BEFORE_STEP_CHANGE, 'TABS', steps);
  manager.registerHandler(VFEC.WIZARD_SUBMIT, 'TABS', submit);
  const buttons = () =>
    ['Back', 'Next', 'Submit'].filter((text) => page.getByRole('button', { name: text }).query());
  expect(buttons()).toEqual(['Next']);

  await tap('Next');
  expect([active(), field('NAME').message() !== '']).toEqual(['Tab 1', true]);
  await field('NAME').enter('Asha');
  await tap('Next');
  expect([active(), buttons()]).toEqual(['Tab 2', ['Back', 'Submit']]);
  expect(steps.mock.lastCall).toEqual([manager, ids[1], ids[0], 1, 0]);

  await tap('Submit');
  expect(submit).toHaveBeenCalledOnce();
  await userEvent.click(page.getByText('Tab 1'));
  expect(active()).toBe('Tab 2');
  await tap('Back');
  expect(active()).toBe('Tab 1');
});

test('a double tap on the way to the last step of a wizard does not send it', async () => {
  const { manager, active } = await openTabs(nameAndCity, {
    parts: { jsonConf: JSON.stringify({ wizard: { TABS: {} } }) },
  });
  const submit = vi.fn();
  manager.registerHandler(VFEC.WIZARD_SUBMIT, 'TABS', submit);
  await page.getByRole('button', { name: 'Next' }).dblClick();
  expect([active(), submit.mock.calls.length]).toEqual(['Tab 2', 0]);
});

test('a wizard goes on when code removes its steps', async () => {
  const { manager, tap, active, ids } = await openTabs(
    ['A', 'B', 'C', 'D'].map((id) => [item(id, 'TEXT')]),
    { parts: { jsonConf: JSON.stringify({ wizard: { TABS: {} } }) } },
  );
  await tap('Next');
  manager.setEnabledTabs('TABS', [ids[0]], false);
  manager.removeTab('TABS', ids[1]);
  expect(active()).toBe('Tab 3');
  await tap('Next');
  expect(active()).toBe('Tab 4');
  await tap('Back');

  // The step that is open becomes the last one.
  expect(page.getByRole('button', { name: 'Submit' }).query()).toBeNull();
  manager.removeTab('TABS', ids[3]);
  expect(page.getByRole('button', { name: 'Submit' }).query()).not.toBeNull();
});

test('a tap counts although the message above its target goes', async () => {
  const { control, field, tap, active } = await openTabs(nameAndCity, {
    panel: { validOnSwitchInd: 'Y' },
    parts: { jsonConf: JSON.stringify({ wizard: { TABS: {} } }) },
  });
  await userEvent.click(control('NAME'));
  await userEvent.tab();
  await expect.poll(() => field('NAME').message()).not.toBe('');
  await userEvent.fill(control('NAME'), 'Asha');
  await tap('Next');
  expect(active()).toBe('Tab 2');
});
