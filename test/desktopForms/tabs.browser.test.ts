import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import type { TabPanel } from '#desktop/forms/tabs/tabPanel';
import { VFEC } from '#forms/formEvents';
import {
  type Form,
  form,
  group,
  type Item,
  item,
  mandatory,
  rows,
  subForm,
} from '#server/builders/forms';
import { newFormId } from '../suites/forms/stage';
import { openItems } from './openItems';

const tabForm = (title: string, items: Item[]) => form(newFormId(), items, { formTitle: title });

/** Builds a panel whose tabs have these titles and items, and the forms in it. */
function tabsOf(id: string, contents: Record<string, Item[]>, properties = {}) {
  const forms = Object.entries(contents).map(([title, items]) => tabForm(title, items));
  const panel = group(
    id,
    'TABPANEL',
    forms.map((one) => subForm(one)),
    properties,
  );
  return { panel, forms, ids: forms.map((one) => one.id) as [string, string, string] };
}

async function openTabs(
  contents: Record<string, Item[]>,
  properties = {},
  { more = [], others = [] }: { more?: Item[]; others?: Form[] } = {},
) {
  const { panel, forms, ids } = tabsOf('TABS', contents, properties);
  const opened = await openItems([...more, panel], {}, { forms: [...forms, ...others] });
  return {
    ...opened,
    ids,
    tabs: opened.component<TabPanel>('TABS'),
    tap: (title: string) => page.getByRole('tab', { name: title, exact: true }).click(),
    open: () =>
      [...opened.view.querySelectorAll('[role=tab][aria-selected=true]')]
        .map(({ textContent }) => textContent)
        .join(),
  };
}

test('a user fills in columns and tabs, and an invalid tab holds her until it is right', async () => {
  const columns = [
    item('A', 'TEXT'),
    item('GAP', 'EMPTY-ROW'),
    item('B', 'TEXT'),
    item('C', 'TEXT'),
  ];
  const { panel, forms } = tabsOf(
    'TABS',
    { First: [mandatory('NAME', 'TEXT', { plainLbl: 'Name' })], Second: [item('CITY', 'TEXT')] },
    { validOnSwitchInd: 'Y', colSpan: '2' },
  );
  const dates = group('DATES', 'FORMCOMPOSIT', [item('FROM', 'DATE'), item('TILL', 'DATE')]);
  const { manager, modelData, field, component, inputOf } = await openItems(
    [...columns, panel, dates],
    {},
    { forms, parts: { totalColumns: '2' } },
  );
  const box = (id: string) => inputOf(id).getBoundingClientRect();
  expect(box('B').top - box('A').top).toBeGreaterThanOrEqual(50);
  expect([box('B').left, box('C').top]).toEqual([box('A').left, box('B').top]);
  expect(component('C').element.closest('td')?.className).toContain('x-table-layout-column-1');
  expect([inputOf('CITY').isConnected, field('CITY').isShown()]).toEqual([true, false]);

  const second = page.getByRole('tab', { name: 'Second' });
  for (const _ of ['once', 'again']) {
    await second.click();
    expect([field('NAME').message(), field('CITY').isShown()]).toEqual([
      'Name is required.',
      false,
    ]);
  }
  await userEvent.keyboard('Asha');
  await second.click();
  expect(field('CITY').isShown()).toBe(true);
  manager.clearValues(['NAME']);
  expect([manager.isFormValid(), field('NAME').isShown()]).toEqual([false, true]);
  expect(document.activeElement).toBe(inputOf('NAME'));

  document.dir = 'rtl';
  onTestFinished(() => {
    document.dir = '';
  });
  expect(box('C').right).toBeLessThan(box('B').left);
  expect(box('TILL').right).toBeLessThan(box('FROM').left);
  await field('FROM').enter('05/03/2024');
  expect(modelData.FROM).toBe('05/03/2024');
  await userEvent.click(component('FROM').element.querySelector('button') as Element);
  await page.getByRole('button', { name: 'Clear' }).click();
  expect([inputOf('FROM').value, modelData.FROM]).toEqual(['', '']);
});

test('the first fault comes into sight, out of tabs in tabs and closed field sets', async () => {
  const inner = tabsOf(
    'INNER',
    {
      Street: [mandatory('HOUSE', 'TEXT')],
      Post: [group('SET', 'FIELD-SET', [mandatory('ZIP', 'TEXT')], { collapsibelInd: 'Y' })],
    },
    { validOnSwitchInd: 'Y' },
  );
  const { manager, field, inputOf, open, tap, ids } = await openTabs(
    { Company: [item('NAME', 'TEXT')], Address: [inner.panel], Bank: [mandatory('IBAN', 'TEXT')] },
    { validOnSwitchInd: 'Y' },
    { others: inner.forms },
  );
  const isChecked = vi.fn(() => true);
  manager.registerHandler(VFEC.BEFORE_TAB_CHANGE, 'INNER', isChecked);
  manager.findField('HOUSE')?.setValue?.('7', true);
  expect(manager.isFormValid()).toBe(false);
  expect([open(), document.activeElement]).toEqual(['Address,Post', inputOf('ZIP')]);
  expect([field('ZIP').message(), field('IBAN').message()]).not.toContain('');
  expect(isChecked).toHaveBeenCalledWith(manager, inner.ids[1], inner.ids[0], undefined, undefined);

  // A fault that was in sight already leaves the next change checked.
  expect(manager.isFormValid()).toBe(false);
  await tap('Street');
  await tap('Bank');
  expect(open()).toBe('Address,Post');
  expect(manager.validateFormPanelTabs(ids, 'TABS')).toBe(false);
  expect(manager.isTabFormValid({ formId: ids[0] })).toBe(true);
});

test('handlers decide on a tab and on its change', async () => {
  const { manager, field, inputOf, open, ids, tabs, tap } = await openTabs({
    First: [mandatory('NAME', 'TEXT')],
    Second: [item('CITY', 'TEXT')],
  });
  const check = (before: unknown, after?: unknown) => {
    const record = { formId: ids[0] };
    manager.registerHandler(VFEC.PRE_VALIDATE, ids[0], () => before);
    manager.registerHandler(VFEC.POST_VALIDATE, ids[0], () => after);
    manager.clearInvalid('NAME');
    const isValid = manager.isTabFormValid(record);
    return [isValid, field('NAME').message() !== '', record];
  };
  const [formId] = ids;
  expect(check({ isPreValid: false })).toEqual([false, false, { formId, isPreValid: false }]);
  expect(check({ isPreValid: true, defaultValidation: true }, true)).toEqual([
    true,
    true,
    { formId, isPreValid: true, isDefaultValid: false },
  ]);
  expect(check(undefined)).toEqual([false, true, { formId, isDefaultValid: false }]);

  let answer: unknown = false;
  manager.registerHandler(VFEC.BEFORE_TAB_CHANGE, 'TABS', () => answer);
  await tap('Second');
  expect(open()).toBe('First');
  answer = 'no';
  tabs.setSwitchTabOnClose(false);
  manager.setActiveTab('TABS', ids[1]);
  expect(open()).toBe('First');
  tabs.setSwitchTabOnClose(true);
  manager.setActiveTab('OTHER', ids[1]);
  expect(open()).toBe('First');
  await userEvent.type(inputOf('NAME'), 'Ravi');
  manager.setActiveTab('TABS', ids[1]);
  expect([open(), manager.model.getValue('NAME')]).toEqual(['Second', 'Ravi']);
});

test('code adds, removes and disables tabs', async () => {
  const errors = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  onTestFinished(() => errors.mockRestore());
  const added = tabForm('Added', [mandatory('IBAN', 'TEXT')]);
  const { manager, view, open, ids, tap, field } = await openTabs(
    { First: [item('NAME', 'TEXT')] },
    {},
    { others: [added] },
  );
  const titles = () => [...view.querySelectorAll('[role=tab]')].map((tab) => tab.textContent);
  for (const formId of [added.id, added.id]) manager.addTab('TABS', { formId });
  await expect.poll(open).toBe('Added');
  expect([titles(), field('IBAN').isShown()]).toEqual([['First', 'Added'], true]);

  await tap('First');
  for (const _ of ['once', 'again']) manager.setEnabledTabs('TABS', [added.id], false);
  manager.setActiveTab('TABS', added.id);
  expect([open(), manager.isFormValid()]).toEqual(['First', true]);
  manager.setEnabledTabs('TABS', [added.id], true);
  expect([manager.isFormValid(), open()]).toEqual([false, 'Added']);

  for (const formId of ['NONE', ids[0], added.id]) manager.removeTab('TABS', formId);
  expect([titles(), field('IBAN').isShown()]).toEqual([['Added'], true]);
  expect(errors).toHaveBeenCalledTimes(3);
});

test('tabs that are the content of a form stay in sight while it scrolls', async () => {
  const many = (id: string) => Array.from({ length: 20 }, (_, at) => item(`${id}${at}`, 'TEXT'));
  const { manager, view, tabs, tap, inputOf } = await openTabs(
    { Company: many('A'), Bank: many('B') },
    { ctxContainerInd: 'Y' },
    { more: [item('NAME', 'TEXT')] },
  );
  view.style.cssText = 'height: 300px; overflow: auto';
  const top = (element: Element) =>
    element.getBoundingClientRect().top - view.getBoundingClientRect().top;
  expect(manager.contextContainer).toBe(tabs);
  view.scrollTop = 600;
  expect(top(page.getByRole('tab', { name: 'Bank' }).element())).toBeLessThan(5);
  await tap('Bank');
  expect(top(inputOf('B0'))).toBeGreaterThan(20);
  expect(top(inputOf('B0'))).toBeLessThan(100);
});

test('tabs in a row check that row', async () => {
  const { panel, forms, ids } = tabsOf('TABS', {
    First: [mandatory('NAME', 'TEXT')],
    Second: [item('CITY', 'TEXT')],
  });
  const row = form(newFormId(), [panel]);
  const { manager, modelData } = await openItems(
    [rows(row, 2)],
    { [row.id]: { NAME: ['Asha', ''], CITY: ['Pune', 'Agra'] } },
    { forms: [row, ...forms] },
  );
  const isValid = (index: number) => manager.isTabFormValid({ formId: ids[0] }, index, row.id);
  expect([isValid(0), isValid(1)]).toEqual([true, false]);
  manager.setActiveTab('TABS', ids[1], 1, row.id);
  expect([0, 1].map((at) => manager.findField('CITY', at, row.id)?.value)).toEqual([
    'Pune',
    'Agra',
  ]);
  expect(modelData[row.id]).toEqual({ NAME: ['Asha', ''], CITY: ['Pune', 'Agra'] });
});

test('a form that is added beside tabs stands in from the edge, and goes without a trace', async () => {
  const others = ['ONE', 'TWO'].map((id) => form(newFormId(), [item(id, 'TEXT')]));
  const { manager, view } = await openTabs({ First: [item('NAME', 'TEXT')] }, {}, { others });
  const height = view.offsetHeight;
  for (const { id } of others) {
    manager.pushForm({ formId: id, direction: 'TOP' });
    await expect.poll(() => manager.awaitsForm).toBe(false);
  }
  const inputs = [...view.querySelectorAll('input')];
  expect(inputs.map(({ name }) => name)).toEqual(['ONE', 'TWO', 'NAME']);
  const [one, , name] = inputs.map((input) => input.getBoundingClientRect().left);
  expect(one).toBe(name);
  for (const { id } of others) manager.removeForm(id);
  expect(view.offsetHeight).toBe(height);
});
