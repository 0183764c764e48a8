/*
 * Declares tests that any binding must pass for its tabs. In each test a fresh form is opened, the
 * user acts through taps and typing or code acts through the form manager, and then what the page
 * shows is compared with what the manager answers. Titles are given in the order of the contents,
 * so a test that reverses nameAndCity puts the mandatory NAME behind "Tab 2". The forms of added
 * tabs arrive later than the call that adds them, so such tests poll before they look at the
 * result.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { VFEC } from '#forms/formEvents';
import { type Form, form, item, mandatory, rows, subForm } from '#server/builders/forms';
import { openMarket } from '../../../market/market';
import { newFormId, openForm } from '../stage';
import type { PanelsDriver } from './driver';
import { nameAndCity, openTabs, tabsIn, tabsOf } from './tabStage';

/**
 * With this property on the item with the tabs, a tab with a fault cannot be left. Without it a
 * tap gets past an empty mandatory field, which the test that removes the forms of tabs relies on.
 */
const checked = { validOnSwitchInd: 'Y' };

export function tabCases(driver: PanelsDriver): void {
  test('a tab with a fault holds the user until it is right', async () => {
    const opened = await openTabs(driver, nameAndCity, { panel: checked });
    const { manager, ids, tap, active, field } = opened;
    // Both ways out, by the user and by code, must be refused. The message is cleared before each
    // of them, or the second would pass with the message that the first has left.
    for (const leave of [() => tap('Tab 2'), () => manager.setActiveTab('TABS', ids[1])]) {
      manager.clearInvalid('NAME');
      await leave();
      expect([active(), field('NAME').message()]).toEqual(['Tab 1', 'Name is required.']);
    }
    // Takes the focus away first, so that the focus found on NAME below can only come from the
    // check.
    (document.activeElement as HTMLElement).blur();
    expect(manager.validateFormPanelTabs(ids, 'TABS')).toBe(false);
    expect(field('NAME').control()).toHaveFocus();

    await field('NAME').enter('Asha');
    await tap('Tab 2');
    expect([active(), field('CITY').isShown()]).toEqual(['Tab 2', true]);
    await tap('Tab 1');
    expect(field('NAME').shown()).toBe('Asha');
    expect(manager.validateFormPanelTabs(ids, 'TABS')).toBe(true);
  });

  test('a double tap on a tab opens it once, and does not check it yet', async () => {
    // The mandatory NAME is now in Tab 2, the tab that opens. If the second tap counted as another
    // change of tab, NAME would get a message or the handler a second call.
    const opened = await openTabs(driver, [...nameAndCity].reverse(), { panel: checked });
    const { manager, head, active, field } = opened;
    const handler = vi.fn();
    manager.registerHandler(VFEC.BEFORE_TAB_CHANGE, 'TABS', handler);
    await userEvent.dblClick(head('Tab 2'));
    expect([active(), field('NAME').messages()]).toEqual(['Tab 2', []]);
    expect(handler).toHaveBeenCalledOnce();
  });

  test('a handler can refuse a change of tab, and knows the text that is being typed', async () => {
    const { manager, ids, tap, active, field } = await openTabs(driver, nameAndCity);
    const typed = () => manager.model.getValue('NAME');
    // The handler decides by the model and not by the page. An empty NAME gives false and keeps
    // Tab 1 open; "Ravi" gives true and lets the change happen.
    const handler = vi.fn(() => typed() === 'Ravi');
    manager.registerHandler(VFEC.BEFORE_TAB_CHANGE, 'TABS', handler);
    await tap('Tab 2');
    // The id of the wanted tab comes before the id of the tab that would be left. The last two
    // arguments are undefined here, where the tabs are not in a row.
    expect(handler.mock.calls).toEqual([[manager, ids[1], ids[0], undefined, undefined]]);
    manager.setActiveTab('TABS', ids[1]);
    expect(active()).toBe('Tab 1');

    // The focus stays in the field after typing, so no blur has passed the text on. It must reach
    // the model before the handler is asked, or the change would be refused.
    await userEvent.type(field('NAME').control(), 'Ravi');
    manager.setActiveTab('TABS', ids[1]);
    expect([active(), typed()]).toEqual(['Tab 2', 'Ravi']);
  });

  test('a disabled tab stays shut and counts as valid, until one call enables it', async () => {
    const opened = await openTabs(driver, [...nameAndCity].reverse());
    const { manager, ids, head, tap, active } = opened;
    const formId = ids[1];
    // Disabling is a state and not a count: two calls shut the tab, and the single call further
    // down opens it again.
    for (const _ of ['once', 'again']) manager.setEnabledTabs('TABS', [formId], false);
    manager.setActiveTab('TABS', formId);
    // A normal click would wait for the head to become enabled, so this one is forced. NAME in Tab
    // 2 is mandatory and empty, yet neither the tab nor the whole form counts as invalid while the
    // tab is disabled.
    await userEvent.click(head('Tab 2'), { force: true });
    expect([active(), manager.isTabFormValid({ formId }), manager.isFormValid()]).toEqual([
      'Tab 1',
      true,
      true,
    ]);

    manager.setEnabledTabs('TABS', [formId], true);
    await tap('Tab 2');
    expect(active()).toBe('Tab 2');
    await tap('Tab 1');
    // The order in this array matters. The user has gone back to Tab 1, then the check of the
    // closed Tab 2 fails and opens it, and only after that is the open tab read.
    expect([manager.isTabFormValid({ formId }), active()]).toEqual([false, 'Tab 2']);
    expect(manager.isFormValid()).toBe(false);
  });

  test('code adds a tab with its sub-forms once, and removes all tabs but one', async () => {
    const errors = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
    onTestFinished(() => errors.mockRestore());
    const inner = form(newFormId(), [mandatory('BANK', 'TEXT')]);
    const added = form(newFormId(), [subForm(inner)], { formTitle: 'Rent &amp; fees' });
    const opened = await openTabs(driver, [[item('NAME', 'TEXT')]], { others: [added, inner] });
    const { manager, ids, titles, active, field } = opened;
    // Lists the ids of the forms that the screen view names as children of this form, to show that
    // it keeps step with the tabs on the page.
    const exported = () =>
      manager.screenView.getFormScreenView().SVC[manager.formId ?? '']?.childItem;
    await field('NAME').enter('Asha');
    // The second call repeats the first while the form may still be on its way. It must end in one
    // logged error and not in a second tab.
    for (const formId of [added.id, added.id]) manager.addTab('TABS', { formId });
    await expect.poll(() => errors.mock.calls).toHaveLength(1);
    expect([titles(), active()]).toEqual([['Tab 1', 'Rent & fees'], 'Rent & fees']);
    expect([field('BANK').isShown(), manager.isFormValid()]).toEqual([true, false]);
    expect(exported()).toEqual([ids[0], added.id]);

    manager.removeTab('TABS', added.id);
    expect([titles(), active(), field('NAME').shown()]).toEqual([['Tab 1'], 'Tab 1', 'Asha']);
    expect(manager.findField('BANK')).toBeNull();

    // A form whose tab was removed is no longer "already available", so it can be added again
    // without another error.
    manager.addTab('TABS', { formId: added.id });
    await expect.poll(active).toBe('Rent & fees');
    // Three removals with three outcomes: an unknown id is logged, Tab 1 goes, and the tab that is
    // then the last one is refused. The messages are compared in this order, after the one from
    // the double addTab.
    for (const formId of ['NONE', ids[0], added.id]) manager.removeTab('TABS', formId);
    expect([titles(), field('BANK').isShown()]).toEqual([['Rent & fees'], true]);
    expect(exported()).toEqual([added.id]);
    expect(errors.mock.calls.flat()).toEqual([
      `${added.id} is already available as tab.`,
      'NONE does not exist.',
      'Atleast one tab is required',
    ]);
  });

  test('what code changes in a tab that has never been open shows each time that it opens', async () => {
    const contents = [[item('NAME', 'TEXT')], [item('CITY', 'TEXT'), item('BANK', 'TEXT')]];
    const modelData = { CITY: 'Pune', BANK: 'SBI' };
    const { manager, tap, field } = await openTabs(driver, contents, { modelData });
    // Tab 2 has not been open yet, so these calls must be remembered until its fields appear.
    // Hiding and showing BANK again must leave it visible, and disabling it must not take its
    // value out of the model.
    manager.setVisibleFields(['BANK'], false);
    manager.setVisibleFields(['BANK'], true);
    manager.setEnabledFields(['BANK'], false);
    manager.clearValues(['CITY']);
    manager.markInvalid('CITY', 'Not served');
    expect(manager.getModelData()).toMatchObject({ CITY: '', BANK: 'SBI' });
    // The tab opens twice, because the changes must survive closing it and not just be applied at
    // the first opening.
    for (const title of ['Tab 2', 'Tab 1', 'Tab 2']) await tap(title);
    const [city, bank] = [field('CITY'), field('BANK')];
    expect([city.shown(), city.message()]).toEqual(['', 'Not served']);
    expect([bank.shown(), bank.isShown(), bank.isEnabled()]).toEqual(['SBI', true, false]);
  });

  test('code changes a tab that is still being added, or takes it back', async () => {
    const others = ['BANK', 'CODE'].map((id) => form(newFormId(), [item(id, 'TEXT')]));
    const [bank, code] = others.map(({ id }) => id) as [string, string];
    const opened = await openTabs(driver, nameAndCity, { others });
    const { market, manager, titles, field } = opened;
    // Both answers are held back, so that the calls below reach tabs whose forms have not arrived.
    // They are released in the opposite order to the calls of addTab.
    const releases = [await market.hold({ FORM_ID: bank }), await market.hold({ FORM_ID: code })];
    for (const formId of [code, bank]) manager.addTab('TABS', { formId });
    manager.setEnabledFields(['BANK'], false);
    manager.removeForm(code);
    for (const release of releases) await release();
    // Waits for the answers first, so that the form that was taken back has had its chance to turn
    // up. Two tabs from the start and the one with BANK make three.
    await market.untilAnswered();
    await expect.poll(titles).toHaveLength(3);
    expect([field('BANK').isShown(), field('BANK').isEnabled()]).toEqual([true, false]);
  });

  test('code changes a closed tab that it has added before', async () => {
    const bank = form(newFormId(), [item('BANK', 'TEXT')], { formTitle: 'Bank' });
    const { manager, titles, active, tap, field } = await openTabs(driver, nameAndCity, {
      others: [bank],
    });
    manager.addTab('TABS', { formId: bank.id });
    await expect.poll(titles).toHaveLength(3);
    await expect.poll(active).toBe('Bank');
    await tap('Tab 2');
    // Unlike in the test of a tab that was never open, BANK has been on the page before and its
    // tab is closed now. The change must still be there when the tab opens again.
    manager.setEnabledFields(['BANK'], false);
    await tap('Bank');
    expect(field('BANK').isEnabled()).toBe(false);
  });

  test('the form of a tab goes with its tab, and the user stays where he is or beside it', async () => {
    const items = ['A', 'B', 'C', 'D'].map((id) => [mandatory(id, 'TEXT')]);
    const { manager, ids, titles, head, tap, active, field } = await openTabs(driver, items);
    await tap('Tab 3');
    await userEvent.type(field('C').control(), 'Asha');
    manager.removeForm(ids[0]);
    expect([titles(), active()]).toEqual([['Tab 2', 'Tab 3', 'Tab 4'], 'Tab 3']);
    expect(field('C').shown()).toBe('Asha');
    // With Tab 4 disabled, the only neighbour that can open when the open Tab 3 goes is Tab 2.
    manager.setEnabledTabs('TABS', [ids[3]], false);
    manager.removeForm(ids[2]);
    expect([titles(), active()]).toEqual([['Tab 2', 'Tab 4'], 'Tab 2']);
    manager.removeForm(ids[3]);
    expect([titles(), manager.isFormValid()]).toEqual([['Tab 2'], false]);

    // The head is fetched beforehand, since it could not be found by its title once the tab has
    // gone. While removeTab refuses to take the last tab, removeForm takes it, and the empty
    // mandatory field goes with it.
    const last = head('Tab 2');
    manager.removeForm(ids[1]);
    expect([manager.isFormValid(), last.checkVisibility()]).toEqual([true, false]);
  });

  test('tabs in a row check and write their own row, also when an earlier one has gone', async () => {
    const { forms, ids, panel } = tabsOf(nameAndCity, checked);
    const row = form(newFormId(), [panel]);
    const whole = form(newFormId(), [rows(row, 2)]);
    await openMarket({ forms: [whole, row, ...forms] });
    // Each field has one value per row: the first row starts with an empty NAME and "Agra", the
    // second with an empty NAME and "Goa".
    const modelData = { [row.id]: { NAME: ['', ''], CITY: ['Agra', 'Goa'] } };
    const manager = await openForm({ formId: whole.id, modelData });
    const field = (itemId: string, index?: number) => driver.field(manager, itemId, index);
    const { head, active } = tabsIn(driver, manager);
    await field('NAME', 1).enter('Asha');
    const isValid = (index: number) => manager.isTabFormValid({ formId: ids[0] }, index, row.id);
    expect([isValid(0), isValid(1)]).toEqual([false, true]);
    // The same tap is made in both rows. The first row is held by its empty NAME, while the second
    // has "Asha" and moves on, which gives "Tab 1,Tab 2".
    for (const index of [0, 1]) await userEvent.click(head('Tab 2', index));
    expect(active()).toBe('Tab 1,Tab 2');

    // The second row now becomes row 0. Its tabs must read and write at the new index, so "Pune"
    // replaces "Goa" and no value of the removed row is left.
    manager.removeAt(0, row.id);
    expect(field('CITY').shown()).toBe('Goa');
    await field('CITY').enter('Pune');
    manager.setActiveTab('TABS', ids[0], 0, row.id);
    expect([active(), field('NAME').shown()]).toEqual(['Tab 1', 'Asha']);
    expect(manager.model.getValue(row.id)).toEqual({ NAME: ['Asha'], CITY: ['Pune'] });
  });

  test('a form becomes a tab of two rows at once', async () => {
    const { forms, panel } = tabsOf(nameAndCity);
    const row = form(newFormId(), [panel]);
    const [whole, added] = [rows(row, 2), item('BANK', 'TEXT')].map((one) =>
      form(newFormId(), [one]),
    ) as [Form, Form];
    await openMarket({ forms: [whole, added, row, ...forms] });
    const manager = await openForm({ formId: whole.id });
    for (const index of [0, 1]) manager.addTab('TABS', { formId: added.id }, index, row.id);
    // Each of the two rows has its two tabs and its own copy of the added one, which makes six.
    await expect.poll(tabsIn(driver, manager).titles).toHaveLength(6);
  });

  test("the handlers of a tab's form have a say in its check", async () => {
    const { manager, ids, field } = await openTabs(driver, nameAndCity);
    const [formId] = ids;
    // Runs one check of the tab with the empty NAME, with these results from its two handlers. It
    // returns the verdict, whether NAME was marked, which shows that the default check ran, and
    // the record, into which the check writes its partial results.
    const check = (before: unknown, after?: unknown) => {
      manager.registerHandler(VFEC.PRE_VALIDATE, formId, () => before);
      manager.registerHandler(VFEC.POST_VALIDATE, formId, () => after);
      manager.clearInvalid('NAME');
      const record = { formId };
      const isValid = manager.isTabFormValid(record);
      return [isValid, field('NAME').message() !== '', record];
    };
    expect(check(true)).toEqual([true, false, { formId }]);
    expect(check({ isPreValid: false })).toEqual([false, false, { formId, isPreValid: false }]);
    expect(check({ defaultValidation: true })).toEqual([
      false,
      true,
      { formId, isDefaultValid: false },
    ]);
    // The default check fails and marks NAME, but the true from the later handler decides, so the
    // tab is valid. In the case before, that handler returned undefined and the failure stood.
    expect(check({ isPreValid: true, defaultValidation: true }, true)).toEqual([
      true,
      true,
      { formId, isPreValid: true, isDefaultValid: false },
    ]);
    expect(check(undefined)).toEqual([false, true, { formId, isDefaultValid: false }]);
  });
}
