import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { options } from '#core/options';
import { VFEC } from '#forms/formEvents';
import type { FormConfig, FormManager } from '#forms/manager/formManager';
import {
  choice,
  type Form,
  type FormParts,
  group,
  type Item,
  item,
  mandatory,
  rows,
  subForm,
} from '#server/builders/forms';
import { watchLeftovers } from '../suites/forms/fields/leftovers';
import { openForm } from '../suites/forms/stage';
import { formOf, openFirst } from './fixtures';

interface Setup {
  panel?: object;
  parts?: FormParts;
  others?: Form[];
  config?: FormConfig;
}

/** Opens a form whose tabs hold these items, and are labelled "Tab 1" and so on. */
async function openTabs(contents: Item[][], { panel, parts, others = [], config }: Setup = {}) {
  const tabs = contents.map((items, index) => formOf(items, { formTitle: `Tab ${index + 1}` }));
  const children = tabs.map((tab) => subForm(tab));
  const root = formOf([group('TABS', 'TABPANEL', children, panel)], parts);
  const opened = await openFirst([root, ...tabs, ...others], config);
  const labels = (selector: string) => opened.all(selector).map((one) => one.textContent.trim());
  return {
    ...opened,
    ids: tabs.map(({ id }) => id) as [string, string, string],
    tap: (text: string) => page.getByText(text, { exact: true }).click(),
    active: () => labels('[data-item="tab-strip"].active').join(),
    tabLabels: () => labels('[data-item="tab-strip"]'),
  };
}

const nameAndCity = [[mandatory('NAME', 'TEXT')], [item('CITY', 'TEXT')]];

const before = (act: (form: FormManager) => void): FormConfig => ({
  listeners: { [VFEC.FORM_BEFORE_INITIALIZE]: act },
});

test('an invalid tab holds the user, and shows its text again after a change', async () => {
  const { manager, ids, tap, active, field } = await openTabs(nameAndCity, {
    panel: { validOnSwitchInd: 'Y' },
  });
  for (const leave of [() => tap('Tab 2'), () => manager.setActiveTab('TABS', ids[1])]) {
    manager.clearInvalid('NAME');
    await leave();
    expect([active(), field('NAME').message() !== '']).toEqual(['Tab 1', true]);
  }
  expect(manager.validateFormPanelTabs(ids, 'TABS')).toBe(false);

  await field('NAME').enter('Asha');
  await tap('Tab 2');
  expect([active(), manager.findField('NAME')]).toEqual(['Tab 2', null]);
  await tap('Tab 1');
  expect(field('NAME').shown()).toBe('Asha');
  expect(manager.validateFormPanelTabs(ids, 'TABS')).toBe(true);
});

test('a double tap on a tab opens it once, and does not check it yet', async () => {
  const { manager, active, field } = await openTabs([...nameAndCity].reverse(), {
    panel: { validOnSwitchInd: 'Y' },
  });
  const handler = vi.fn();
  manager.registerHandler(VFEC.BEFORE_TAB_CHANGE, 'TABS', handler);
  await page.getByText('Tab 2', { exact: true }).dblClick();
  expect([active(), field('NAME').messages()]).toEqual(['Tab 2', []]);
  expect(handler).toHaveBeenCalledOnce();
});

test('a handler may refuse a change, and code does not cut off what is being typed', async () => {
  const { manager, ids, active, field } = await openTabs(nameAndCity);
  const handler = vi.fn((_form, ..._ids) => false);
  manager.registerHandler(VFEC.BEFORE_TAB_CHANGE, 'TABS', handler);
  manager.setActiveTab('TABS', ids[1]);
  expect(active()).toBe('Tab 1');

  handler.mockClear().mockReturnValue(true);
  await userEvent.type(field('NAME').control(), 'Ravi');
  manager.setActiveTab('TABS', ids[1]);
  expect([active(), manager.model.getValue('NAME')]).toEqual(['Tab 2', 'Ravi']);
  expect(handler.mock.calls.map((call) => call.slice(1, 3))).toEqual(
    Array(2).fill([ids[1], ids[0]]),
  );
});

test('calls before the drawing reach the default tab, and one call enables a tab', async () => {
  const config = before((form) => {
    form.setLabel('CITY', 'Town');
  });
  const { manager, ids, active, field, one } = await openTabs(nameAndCity, {
    panel: { defaultActiveTab: '1' },
    config,
  });
  expect([active(), field('CITY').label()]).toEqual(['Tab 2', 'Town']);
  for (const isEnabled of [false, false]) manager.setEnabledTabs('TABS', [ids[0]], isEnabled);
  await userEvent.click(one('a.disabled'), { force: true });
  expect([active(), manager.isTabFormValid({ formId: ids[0] })]).toEqual(['Tab 2', true]);
  manager.setEnabledTabs('TABS', [ids[0]], true);
  expect([manager.isTabFormValid({ formId: ids[0] }), active()]).toEqual([false, 'Tab 1']);
});

test('code adds a tab with its sub-forms once, and removes all tabs but one', async () => {
  const errors = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  onTestFinished(() => errors.mockRestore());
  const inner = formOf([mandatory('BANK', 'TEXT')]);
  const added = formOf([subForm(inner)], { formTitle: 'Rent &amp; fees' });
  const { manager, ids, active, tabLabels, field } = await openTabs([[item('NAME', 'TEXT')]], {
    others: [added, inner],
  });
  const exported = () => manager.screenView.getFormScreenView().SVC[manager.formId ?? ''];
  for (const formId of [added.id, added.id]) manager.addTab('TABS', { formId });
  await expect.poll(() => errors.mock.calls).toHaveLength(1);
  expect([tabLabels(), active()]).toEqual([['Tab 1', 'Rent & fees'], 'Rent & fees']);
  expect([field('BANK').isShown(), manager.isFormValid()]).toEqual([true, false]);
  expect(exported()?.childItem).toEqual([ids[0], added.id]);

  for (const formId of ['NONE', ids[0], added.id]) manager.removeTab('TABS', formId);
  expect([tabLabels(), exported()?.childItem]).toEqual([['Rent & fees'], [added.id]]);
  expect(errors.mock.calls.flat()).toEqual([
    `${added.id} is already available as tab.`,
    'NONE does not exist.',
    'Atleast one tab is required',
  ]);
});

test('rows and an emptied field outlast their tab, and are not checked while it is shut', async () => {
  const row = formOf([mandatory('GOODS', 'TEXT')]);
  const first = [group('SET', 'FIELD-SET', [rows(row, 1)]), item('UNIT', 'TEXT', { value: 'kg' })];
  const { manager, tap, field } = await openTabs([first, [item('CITY', 'TEXT')]], {
    others: [row],
  });
  manager.addNext(row.id);
  await field('GOODS', 1).enter('Lamp');
  await field('UNIT').enter('');
  await tap('Tab 2');
  expect([field('GOODS').isShown(), manager.isFormValid()]).toEqual([false, true]);

  await tap('Tab 1');
  expect([field('GOODS', 1).shown(), field('UNIT').shown()]).toEqual(['Lamp', '']);
  expect([field('GOODS').isShown(), manager.isFormValid()]).toEqual([true, false]);
});

test('what code has hidden, disabled or locked stays so, and can change while its tab is shut', async () => {
  const first = [
    group('SET', 'FIELD-SET', [mandatory('BANK', 'TEXT')]),
    ...['NAME', 'CODE', 'NOTE'].map((itemId) => mandatory(itemId, 'TEXT')),
    item('PRICE', 'TEXT'),
  ];
  const { manager, tap, field } = await openTabs([first, [item('CITY', 'TEXT')]]);
  manager.setVisibleFields(['SET', 'NAME'], false);
  manager.setEnabledFields(['CODE'], false);
  manager.setAllowBlank('NOTE', true);
  manager.setReadOnlyFields(['PRICE'], true);
  await tap('Tab 2');
  await tap('Tab 1');
  const areShown = () => ['BANK', 'NAME'].map((itemId) => field(itemId).isShown());
  expect([areShown(), manager.isFormValid()]).toEqual([[false, false], true]);
  expect(field('CODE').control()).toBeDisabled();
  expect(field('PRICE').control()).toHaveAttribute('readonly');

  await tap('Tab 2');
  manager.setVisibleFields(['SET', 'NAME'], true);
  expect(manager.isFormValid()).toBe(true);
  await tap('Tab 1');
  expect([areShown(), manager.isFormValid()]).toEqual([[true, true], false]);
});

test('tabs in a tab keep their place, and share a field with another tab', async () => {
  const inner = [item('BANK', 'TEXT'), item('CITY', 'TEXT')].map((only, index) =>
    formOf([only], { formTitle: `Inner ${index + 1}` }),
  );
  const panel = group(
    'INNER',
    'TABPANEL',
    inner.map((tab) => subForm(tab)),
  );
  const { manager, tap, active, all } = await openTabs([[panel], [mandatory('CITY', 'TEXT')]], {
    others: inner,
  });
  const city = () => all('input[name="CITY"]').find((one) => one.checkVisibility()) as HTMLElement;
  await tap('Inner 2');
  await tap('Tab 2');
  expect(manager.isFormValid()).toBe(false);
  manager.model.setValue('CITY', 'Pune');
  expect(city()).toHaveValue('Pune');
  await userEvent.fill(city(), 'Agra');
  await tap('Tab 1');
  expect(active()).toBe('Tab 1,Inner 2');
  expect(city()).toHaveValue('Agra');
});

test('tabs in a row check and write their own row, also when an earlier one has gone', async () => {
  const tabs = nameAndCity.map((items, index) => formOf(items, { formTitle: `Tab ${index + 1}` }));
  const children = tabs.map((tab) => subForm(tab));
  const row = formOf([group('TABS', 'TABPANEL', children, { validOnSwitchInd: 'Y' })]);
  const { manager, all } = await openFirst([formOf([rows(row, 2)]), row, ...tabs]);
  const active = () => all('[data-item="tab-strip"].active').map((one) => one.textContent.trim());
  const fill = (itemId: string, text: string) =>
    userEvent.fill(all(`input[name="${itemId}"]`).at(-1) as HTMLElement, text);
  await fill('NAME', 'Asha');
  for (const index of [0, 1]) await page.getByText('Tab 2').nth(index).click();
  expect(active()).toEqual(['Tab 1', 'Tab 2']);

  manager.removeAt(0, row.id);
  await fill('CITY', 'Pune');
  manager.setActiveTab('TABS', tabs[0]?.id ?? '', 0, row.id);
  expect(all('input[name="NAME"]')[0]).toHaveValue('Asha');
  expect(manager.model.getValue(row.id)).toEqual({ NAME: ['Asha'], CITY: ['Pune'] });
});

test('options that code has set outlast their tab, and can change while it is shut', async () => {
  const city = choice('CITY', 'COMBO', { PN: 'Pune' });
  const { manager, tap, field } = await openTabs([[city], [item('NAME', 'TEXT')]]);
  manager.updateComboRawStore('CITY', ['AG', 'KO'], ['Agra', 'Kochi']);
  await field('CITY').enter('Kochi');
  await tap('Tab 2');
  manager.model.setValue('CITY', 'AG');
  await tap('Tab 1');
  expect(field('CITY').shown()).toBe('Agra');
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

test('a wizard checks each step, asks its own handlers, and leaves nothing behind', async () => {
  options.form.validateWizardStepChange = true;
  onTestFinished(() => {
    options.form.validateWizardStepChange = false;
  });
  const { manager, ids, tap, active, field, one } = await openTabs(nameAndCity, {
    panel: { validOnSwitchInd: 'Y' },
    parts: { jsonConf: JSON.stringify({ wizard: { TABS: { isClickEnabled: false } } }) },
  });
  const heard: unknown[] = [];
  const { BEFORE_TAB_CHANGE, BEFORE_STEP_CHANGE, AFTER_STEP_CHANGE, WIZARD_SUBMIT } = VFEC;
  for (const event of [BEFORE_TAB_CHANGE, BEFORE_STEP_CHANGE, AFTER_STEP_CHANGE, WIZARD_SUBMIT]) {
    manager.registerHandler(event, 'TABS', (_form, ...given) => {
      heard.push([event, ...given.filter((value) => value !== undefined)]);
      return event !== AFTER_STEP_CHANGE;
    });
  }
  manager.setEnabledTabs('TABS', [ids[1]], true);
  await userEvent.click(page.getByText('Tab 2'), { force: true });
  await tap('Next');
  expect(active()).toBe('Tab 1');
  await field('NAME').enter('Asha');
  await tap('Next');
  await tap('Submit');
  const step = [BEFORE_STEP_CHANGE, ids[1], ids[0], 1, 0];
  expect(heard).toEqual([step, step, [AFTER_STEP_CHANGE], [WIZARD_SUBMIT]]);
  expect([active(), one('.progress-bar').style.width]).toEqual(['Tab 2', '50%']);

  const leftovers = watchLeftovers();
  const second = await openForm({ formId: manager.formId });
  const pageIds = [...document.querySelectorAll('[id]')].map(({ id }) => id);
  expect(pageIds).toEqual([...new Set(pageIds)]);
  second.destroy();
  await expect.poll(leftovers).toEqual([]);
});
