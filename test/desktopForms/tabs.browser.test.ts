/*
 * Checks how tabs and columns are laid out on the desktop, and how validation moves the user
 * through them. A change of tab can be refused by a fault in the open tab, by a handler or by the
 * panel itself. Validation works the other way: it opens whatever tabs hide the first fault and
 * puts the focus there. The later tests cover scrolling and forms that are added beside the tabs.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { TabPanel } from '#desktop/forms/tabs/tabPanel';
import { VFEC } from '#forms/formEvents';
import { form, group, item, mandatory } from '#server/builders/forms';
import { desktop } from '../suites/desktop/forms/driver';
import { nameAndCity, openTabs, tabsOf } from '../suites/forms/panels/tabStage';
import { newFormId } from '../suites/forms/stage';
import { openItems } from './openItems';

test('a user fills in columns and tabs, and is led to what is missing', async () => {
  const columns = [
    item('A', 'TEXT'),
    item('GAP', 'EMPTY-ROW'),
    item('B', 'TEXT'),
    item('C', 'TEXT'),
  ];
  const { panel, forms } = tabsOf(nameAndCity, { validOnSwitchInd: 'Y', colSpan: '2' });
  const dates = group('DATES', 'FORMCOMPOSIT', [item('FROM', 'DATE'), item('TILL', 'DATE')]);
  const { manager, modelData, field, component, inputOf } = await openItems(
    [...columns, panel, dates],
    {},
    { forms, parts: { totalColumns: '2' } },
  );
  const box = (id: string) => inputOf(id).getBoundingClientRect();
  // The empty row fills a whole line, so B starts a new one below A, and C stands beside B in the
  // second column.
  expect(box('B').top - box('A').top).toBeGreaterThanOrEqual(50);
  expect([box('B').left, box('C').top]).toEqual([box('A').left, box('B').top]);
  expect(component('C').element.closest('td')?.className).toContain('x-table-layout-column-1');
  // The input of the closed tab is already in the page, so being connected says nothing about
  // being in sight.
  expect([inputOf('CITY').isConnected, field('CITY').isShown()]).toEqual([true, false]);

  const second = page.getByRole('tab', { name: 'Tab 2' });
  // NAME is still empty, so this click is refused and the focus goes to NAME. The keys typed next
  // land there, and the second click then succeeds.
  await second.click();
  await userEvent.keyboard('Asha');
  await second.click();
  expect(field('CITY').isShown()).toBe(true);
  // NAME is emptied while Tab 2 is open, so validation has to go back to the first tab to show the
  // fault.
  manager.clearValues(['NAME']);
  expect([manager.isFormValid(), field('NAME').isShown()]).toEqual([false, true]);
  expect(document.activeElement).toBe(inputOf('NAME'));

  // From right to left, the second column stands to the left of the first. The direction belongs
  // to the whole document and must be reset for later tests.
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

test('the second click on a button whose form is not valid leaves the focus on the first fault', async () => {
  const notes = Array.from({ length: 30 }, (_, index) => item(`NOTE_${index}`, 'TEXT'));
  const { manager, component, inputOf } = await openItems([
    mandatory('CITY', 'TEXT'),
    ...notes,
    item('SEND', 'BUTTON'),
  ]);
  manager.registerHandler(VFEC.CLICK, 'SEND', () => manager.isFormValid());
  // Validation in the click handler moves the focus to CITY. The second press on the button must
  // not pull it back.
  await userEvent.dblClick(component('SEND').element);
  expect(document.activeElement).toBe(inputOf('CITY'));
});

test('the first fault comes into sight, out of tabs in tabs and closed field sets', async () => {
  const panel = { validOnSwitchInd: 'Y' };
  // The field set can be closed, so ZIP may be hidden by the outer tab, the inner tab and the set
  // together.
  const post = group('SET', 'FIELD-SET', [mandatory('ZIP', 'TEXT')], { collapsibelInd: 'Y' });
  const inner = tabsOf([[mandatory('HOUSE', 'TEXT')], [post]], panel, 'Inner');
  const { manager, field, active, tap, ids } = await openTabs(
    desktop,
    [[item('NAME', 'TEXT')], [inner.panel], [mandatory('IBAN', 'TEXT')]],
    { panel, others: inner.forms },
  );
  const isChecked = vi.fn(() => true);
  manager.registerHandler(VFEC.BEFORE_TAB_CHANGE, 'INNERS', isChecked);
  // With HOUSE filled in, the first fault is ZIP, in the second inner tab.
  manager.findField('HOUSE')?.setValue?.('7', true);
  expect(manager.isFormValid()).toBe(false);
  expect([active(), document.activeElement]).toEqual(['Tab 2,Inner 2', field('ZIP').control()]);
  // The fault in Tab 3 gets its message too, although the focus stops at the first one.
  expect([field('ZIP').message(), field('IBAN').message()]).not.toContain('');
  // The handler gets the tab to be opened before the one being left.
  expect(isChecked).toHaveBeenCalledWith(manager, inner.ids[1], inner.ids[0], undefined, undefined);

  // If a fault is already shown, the next change is still checked.
  expect(manager.isFormValid()).toBe(false);
  // Both taps are refused, because ZIP is still missing in the open inner tab, and that also
  // blocks the outer panel.
  await tap('Inner 1');
  await tap('Tab 3');
  expect(active()).toBe('Tab 2,Inner 2');
  expect(manager.validateFormPanelTabs(ids, 'TABS')).toBe(false);
  // The first tab has just an optional NAME, so it is valid although the panel as a whole is not.
  expect(manager.isTabFormValid({ formId: ids[0] })).toBe(true);
});

test('code can hold the open tab, and opens only tabs of the panel that it names', async () => {
  const { manager, ids, active } = await openTabs(desktop, nameAndCity);
  const panel = manager.findField('TABS') as unknown as TabPanel;
  // While this is off, even a change made by code leaves the open tab as it is.
  panel.setSwitchTabOnClose(false);
  manager.setActiveTab('TABS', ids[1]);
  expect(active()).toBe('Tab 1');
  panel.setSwitchTabOnClose(true);
  // The tab id exists, but no panel is called OTHER, so nothing opens.
  manager.setActiveTab('OTHER', ids[1]);
  expect(active()).toBe('Tab 1');

  // Only false refuses a change.
  manager.registerHandler(VFEC.BEFORE_TAB_CHANGE, 'TABS', () => 'no');
  manager.setActiveTab('TABS', ids[1]);
  expect(active()).toBe('Tab 2');
});

test('tabs that are the content of a form stay in sight while it scrolls', async () => {
  const many = (id: string) => Array.from({ length: 20 }, (_, at) => item(`${id}${at}`, 'TEXT'));
  const { panel, forms } = tabsOf([many('A'), many('B')], { ctxContainerInd: 'Y' });
  const opened = await openItems([item('NAME', 'TEXT'), panel], {}, { forms });
  const { manager, view, component, inputOf } = opened;
  // The fixed height makes the view itself scroll, and positions are therefore measured from its
  // top edge.
  view.style.cssText = 'height: 300px; overflow: auto';
  const top = (element: Element) =>
    element.getBoundingClientRect().top - view.getBoundingClientRect().top;
  expect(manager.contextContainer).toBe(component('TABS'));
  view.scrollTop = 600;
  const second = page.getByRole('tab', { name: 'Tab 2' });
  expect(top(second.element())).toBeLessThan(5);
  await second.click();
  // After the change, the first field must be just below the tab strip: not hidden behind it, and
  // not left far away by the old scroll position of 600.
  expect(top(inputOf('B0'))).toBeGreaterThan(20);
  expect(top(inputOf('B0'))).toBeLessThan(100);
});

test('a form that is added beside tabs stands in from the edge, and goes without a trace', async () => {
  const others = ['ONE', 'TWO'].map((id) => form(newFormId(), [item(id, 'TEXT')]));
  const { manager, view } = await openTabs(desktop, [[item('NAME', 'TEXT')]], { others });
  const height = view.offsetHeight;
  for (const { id } of others) {
    manager.pushForm({ formId: id, direction: 'TOP' });
    // The form arrives later, so the next one is not pushed before this one is in place.
    await expect.poll(() => manager.awaitsForm).toBe(false);
  }
  const inputs = [...view.querySelectorAll('input')];
  // Both are added at the top, yet TWO comes after ONE, so a later form goes below the earlier one
  // and above the tabs.
  expect(inputs.map(({ name }) => name)).toEqual(['ONE', 'TWO', 'NAME']);
  const [one, , name] = inputs.map((input) => input.getBoundingClientRect().left);
  expect(one).toBe(name);
  for (const { id } of others) manager.removeForm(id);
  // An equal height shows that the removed forms leave no empty space behind.
  expect(view.offsetHeight).toBe(height);
});
