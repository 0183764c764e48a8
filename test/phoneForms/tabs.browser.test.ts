/*
 * Drives tabbed forms on the phone stage and checks what survives when a tab is shut and opened
 * again: rows, entered values, options, and the states that code has set. Fields of a shut tab can
 * leave the page, so the manager and its model have to carry the state from one showing to the
 * next. Mandatory fields count for isFormValid while their tab is shown, which several tests use
 * to tell whether a tab's fields take part.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { VFEC } from '#forms/formEvents';
import type { FormConfig, FormManager } from '#forms/manager/formManager';
import { choice, group, item, mandatory, rows } from '#server/builders/forms';
import { watchLeftovers } from '../suites/forms/fields/leftovers';
import { asWizard, nameAndCity, openTabs, tabsOf } from '../suites/forms/panels/tabStage';
import { openForm } from '../suites/forms/stage';
import { phone } from '../suites/phone/forms/driver';
import { formOf } from './fixtures';

/**
 * Runs the given calls on the form before it initializes, when no tab has been drawn yet.
 */
const before = (act: (form: FormManager) => void): FormConfig => ({
  listeners: { [VFEC.FORM_BEFORE_INITIALIZE]: act },
});

test('calls before the drawing reach the default tab, and a change by code asks its handler twice', async () => {
  const { manager, ids, active, field } = await openTabs(phone, nameAndCity, {
    panel: { defaultActiveTab: '1' },
    ...before((form) => {
      form.setLabel('CITY', 'Town');
    }),
  });
  // The default tab is counted from zero, so '1' opens Tab 2.
  expect([active(), field('CITY').label()]).toEqual(['Tab 2', 'Town']);
  const handler = vi.fn((_form, ..._ids) => true);
  manager.registerHandler(VFEC.BEFORE_TAB_CHANGE, 'TABS', handler);
  manager.setActiveTab('TABS', ids[0]);
  expect(active()).toBe('Tab 1');
  // Both calls get the form, then the tab to open and the tab being left, which here are ids[0]
  // and ids[1].
  expect(handler.mock.calls.map((call) => call.slice(1, 3))).toEqual(Array(2).fill(ids));
});

test('rows and an emptied field outlast their tab, and are not checked while it is shut', async () => {
  const row = formOf([mandatory('GOODS', 'TEXT')]);
  const first = [group('SET', 'FIELD-SET', [rows(row, 1)]), item('UNIT', 'TEXT', { value: 'kg' })];
  const { manager, tap, field } = await openTabs(phone, [first, [item('CITY', 'TEXT')]], {
    others: [row],
  });
  // The form starts with one row, so the added one has index 1. The first row stays empty, and its
  // mandatory GOODS makes the form invalid whenever Tab 1 is shown.
  manager.addNext(row.id);
  await field('GOODS', 1).enter('Lamp');
  // The emptied field must come back empty and not with its default, kg.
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
  const { manager, tap, field } = await openTabs(phone, [first, [item('CITY', 'TEXT')]]);
  manager.setVisibleFields(['SET', 'NAME'], false);
  manager.setEnabledFields(['CODE'], false);
  manager.setAllowBlank('NOTE', true);
  manager.setReadOnlyFields(['PRICE'], true);
  await tap('Tab 2');
  await tap('Tab 1');
  const areShown = () => ['BANK', 'NAME'].map((itemId) => field(itemId).isShown());
  // BANK, NAME, CODE and NOTE are mandatory and empty, so the form is valid only if all four
  // exemptions outlast the change of tab.
  expect([areShown(), manager.isFormValid()]).toEqual([[false, false], true]);
  expect(field('CODE').control()).toBeDisabled();
  expect(field('PRICE').control()).toHaveAttribute('readonly');

  await tap('Tab 2');
  manager.setVisibleFields(['SET', 'NAME'], true);
  // The fields count as visible again, but they do not affect the check until their tab is open.
  expect(manager.isFormValid()).toBe(true);
  await tap('Tab 1');
  expect([areShown(), manager.isFormValid()]).toEqual([[true, true], false]);
});

test('tabs in a tab keep their place, and share a field with another tab', async () => {
  const inner = tabsOf([[item('BANK', 'TEXT')], [item('CITY', 'TEXT')]], {}, 'Inner');
  const { manager, tap, active, view } = await openTabs(
    phone,
    [[inner.panel], [mandatory('CITY', 'TEXT')]],
    {
      others: inner.forms,
    },
  );
  // CITY belongs to both Inner 2 and Tab 2, so two inputs can exist at once; each call picks the
  // one that is visible now.
  const city = () =>
    [...view.querySelectorAll('input[name="CITY"]')].find((one) =>
      one.checkVisibility(),
    ) as Element;
  await tap('Inner 2');
  await tap('Tab 2');
  // The CITY of Tab 2 is the mandatory one, and it is still empty.
  expect(manager.isFormValid()).toBe(false);
  manager.model.setValue('CITY', 'Pune');
  expect(city()).toHaveValue('Pune');
  await userEvent.fill(city(), 'Agra');
  await tap('Tab 1');
  expect(active()).toBe('Tab 1,Inner 2');
  expect(city()).toHaveValue('Agra');
});

test('options that code has set outlast their tab, and can change while it is shut', async () => {
  const city = choice('CITY', 'COMBO', { PN: 'Pune' });
  const { manager, tap, field } = await openTabs(phone, [[city], [item('NAME', 'TEXT')]]);
  manager.updateComboRawStore('CITY', ['AG', 'KO'], ['Agra', 'Kochi']);
  await field('CITY').enter('Kochi');
  await tap('Tab 2');
  // The value is set by its code while the combo is shut; the options set earlier must still be
  // there to turn AG into Agra.
  manager.model.setValue('CITY', 'AG');
  await tap('Tab 1');
  expect(field('CITY').shown()).toBe('Agra');
  // A field whose value is in the model is removed together with its tab.
  expect(manager.findField('NAME')).toBeNull();
});

test("a wizard's bar waits for the handler of the step, and a wizard leaves nothing behind", async () => {
  const opened = await openTabs(phone, nameAndCity, { parts: asWizard() });
  const { manager, press, active, view } = opened;
  manager.registerHandler(VFEC.AFTER_STEP_CHANGE, 'TABS', () => false);
  await press('Next');
  const bar = view.querySelector<HTMLElement>('.progress-bar');
  // The step has changed, but the handler's false keeps the bar at 50%.
  expect([active(), bar?.style.width]).toEqual(['Tab 2', '50%']);

  const leftovers = watchLeftovers();
  // Two forms with the same formId are open at once from here, so element ids must not be built
  // from the formId alone.
  const second = await openForm({ formId: manager.formId });
  const pageIds = [...document.querySelectorAll('[id]')].map(({ id }) => id);
  expect(pageIds).toEqual([...new Set(pageIds)]);
  second.destroy();
  // Polled, because some of the clean-up may end after destroy has returned.
  await expect.poll(leftovers).toEqual([]);
});
