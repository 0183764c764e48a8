/*
 * Draws whole forms on the phone and checks what surrounds the single fields: the layout of cells,
 * forms pushed and removed while the page is open, the numbering of repeated rows, the start of
 * listeners, and whether taps and Enter do what they should. Forms are built in memory, and
 * openFirst opens the first of them. The tests then act through the returned manager or through
 * real input, and read the result from the page and the model. Drawing may finish later than the
 * call that asks for it, so such results are polled.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { VFLR } from '#core/registries/handlerRegistries';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { FormLayoutContainer } from '#phone/forms/layout/layoutContainer';
import type { LazzyFormPanel } from '#phone/forms/subForm/subForm';
import { group, item, mandatory, rows, subForm } from '#server/builders/forms';
import { openForm } from '../suites/forms/stage';
import { formOf, openFirst } from './fixtures';

/**
 * Silences one log level until the test ends. It returns the live record of calls, so it has to
 * run before the form is opened, or the messages from drawing are missed.
 */
function spyOnLog(level: 'error' | 'info') {
  const spy = vi.spyOn(LOGGER, level).mockImplementation(() => {});
  onTestFinished(() => spy.mockRestore());
  return spy.mock;
}

const idsOf = (elements: Iterable<Element>) =>
  Array.from(elements, (element) => element.getAttribute('data-item-id'));

test('an item that cannot be drawn is logged by id and type, and the rest is drawn', async () => {
  const [errors, infos] = [spyOnLog('error'), spyOnLog('info')];
  const { manager, cell, field } = await openFirst([
    formOf([
      item('ODD', 'UNKNOWN'),
      item('EMPTY', 'EMPTY-FIELD'),
      item('MANY', 'MUL_SEL_COMBO'),
      item('RULE', 'LINE'),
      item('TABS', 'TABPANEL'),
      group('BOX', 'PANEL', [item('CITY', 'TEXT')]),
    ]),
  ]);
  // The errors are compared as a complete list, so one more would fail the test. The info messages
  // below are only searched for, which leaves room for others.
  expect(errors.calls).toEqual([
    ['Unknown form type registered: ', 'ODD', 'UNKNOWN'],
    ['Unknown form type registered: wux-emptyfield'],
  ]);
  expect(infos.calls).toContainEqual(['Unsupported form component: ', 'MANY', 'MUL_SEL_COMBO']);
  expect(infos.calls).toContainEqual(['No tabs are configured in the Tab Form Panel']);
  // MANY keeps its cell, but the cell is empty. CITY comes last and inside a panel, so its being
  // shown proves that drawing went on after each item that failed.
  expect([cell('MANY').textContent, field('CITY').isShown()]).toEqual(['', true]);
  expect(manager.findField('BOX')?.formData?.xtype).toBe('wux-lazzyformpanel');

  // The same form in preview mode does give MANY a field, although the phone's form logged it as
  // unsupported.
  const preview = await openForm({ formId: manager.formId, previewMode: true });
  expect(preview.findField('MANY')?.xtype).toBe('wux-multiselectcombobox');
});

test('a tap on a button counts although a message above it comes', async () => {
  const { manager, one, field } = await openFirst([
    formOf([mandatory('NAME', 'TEXT'), item('GO', 'BUTTON', { plainLbl: 'Go' })]),
  ]);
  const go = vi.fn();
  manager.registerHandler(VFEC.CLICK, 'GO', go);
  // The focus must be in the mandatory field first. Pressing on "Go" then takes the focus away
  // from the empty NAME, and its message comes in the middle of the tap.
  await userEvent.click(one('input[name="NAME"]'));
  // The button moves down by less than its own height. Only a tap at its upper edge would miss it.
  await userEvent.click(page.getByRole('button', { name: 'Go' }), { position: { x: 9, y: 4 } });
  expect(field('NAME').message()).not.toBe('');
  expect(go).toHaveBeenCalledOnce();
});

test('a tap on a toggle counts although a message above it comes', async () => {
  const { manager, one, field } = await openFirst([
    formOf([mandatory('NAME', 'TEXT'), item('ON', 'TOGGLE', { readOnlyInd: 'N' })]),
  ]);
  await userEvent.click(one('input[name="NAME"]'));
  const toggle = one('[data-item-id="floating-container-switch"]');
  // The point lies close to the upper edge for the same reason as with the button above: the
  // message moves the toggle down during the tap. The model must still get true.
  await userEvent.click(toggle, { position: { x: 9, y: 2 } });
  expect([field('NAME').message() !== '', manager.model.getValue('ON')]).toEqual([true, true]);
});

test('cells stack on a phone, and stand in their columns on a wide screen', async () => {
  const items = [
    item('A', 'TEXT'),
    item('BREAK', 'EMPTY-ROW'),
    item('B', 'TEXT', { colSpan: '2' }),
    item('C', 'TEXT'),
    item('GAP', 'EMPTY-CELL'),
    group('SET', 'FIELD-SET', [item('D', 'TEXT'), item('E', 'TEXT')], {
      colSpan: '2',
      totalColumns: '2',
    }),
  ];
  const { cell } = await openFirst([formOf(items, { totalColumns: '3' })]);
  /** Returns the ids, grouped by the position of that edge, in ascending order. */
  const groupedBy = (edge: 'left' | 'top') => {
    // Rounded, so that fractions of a pixel do not split cells that share an edge into two groups.
    const offsetOf = (id: string) => Math.round(cell(id).getBoundingClientRect()[edge]);
    const ids = [...'ABCDE'];
    // The Set leaves one entry for each position. The comparison function is needed because a
    // plain sort compares numbers as text and would put 100 before 20.
    const offsets = [...new Set(ids.map(offsetOf))].sort((one, other) => one - other);
    return offsets.map((offset) => ids.filter((id) => offsetOf(id) === offset).join(''));
  };
  expect([groupedBy('left'), cell('GAP').checkVisibility()]).toEqual([['ABCDE'], false]);

  await page.viewport(1280, 800);
  onTestFinished(() => page.viewport(360, 780));
  // BREAK ends the row after A. B takes two of the three columns and C the third. GAP takes the
  // first column of the next row, and SET the other two, which it splits between D and E. So D
  // stands alone at the second column, and E lines up with C.
  expect(groupedBy('top')).toEqual(['A', 'BC', 'DE']);
  expect(groupedBy('left')).toEqual(['AB', 'D', 'CE']);
});

// With three columns, A goes to the first and BREAK fills the two that are left, so B starts again
// at the first and RULE goes to the second. The width is a share of twelve: five columns give 2.4,
// cut to 2. Without a usable number there is one column, and BREAK has nothing to fill.
test.each([
  ['3', 'col-sm-4', [['A', 'B'], ['BREAK', 'RULE'], ['BREAK']]],
  ['5', 'col-sm-2', [['A', 'B'], ['BREAK', 'RULE'], ['BREAK'], ['BREAK'], ['BREAK']]],
  ['none', 'col-sm-12', [['A', 'B', 'RULE']]],
])('the column layout deals its items out to %s columns', (totalColumns, width, expected) => {
  const types = { A: 'wux-textfield', BREAK: 'wux-rowclear', B: 'wux-textfield', RULE: 'wux-line' };
  // The colSpan of 2 has no effect in this layout: each item still takes one column.
  const items = Object.entries(types).map(([itemId, xtype]) => ({ itemId, xtype, colSpan: 2 }));
  const parentObj = document.createElement('div');
  const layout = new FormLayoutContainer({ parentObj, formData: { totalColumns } });
  layout.addComponentsByColumnLayout(items as ItemConfig[], layout.getParent());
  const columns = [...parentObj.querySelectorAll(`.${width}[data-item-id^="Column"]`)];
  expect(columns.map((one) => idsOf(one.querySelectorAll('[data-item-type]')))).toEqual(expected);
});

test.each([
  ['images/logo.png', ['images/logo.png']],
  ['javascript:alert(1)', []],
  ['', []],
])('the logo "%s" stands first, if it is a picture', async (formLogo, sources) => {
  const { all } = await openFirst([formOf([item('CITY', 'TEXT')], { formLogo })]);
  // The picture must sit in the very first child of the form. For the other two values no picture
  // is found at all, so the list of sources is empty.
  const pictures = all('form > .vq-form__logo:first-child > img');
  expect(pictures.map((picture) => picture.getAttribute('src'))).toEqual(sources);
});

test('a pushed form is drawn in its place, checked until it is removed, and may come again', async () => {
  const [top, bottom] = [formOf([mandatory('HEAD', 'TEXT')]), formOf([item('FOOT', 'TEXT')])];
  const root = formOf([item('CITY', 'TEXT')], { formLogo: 'images/logo.png' });
  const { manager, all, one } = await openFirst([root, top, bottom]);
  const drawn = () => idsOf(all('[data-item-type="wux-textfield"]'));
  const exported = () => manager.screenView.getFormScreenView().formIds;
  manager.pushForm({ formId: bottom.id, mode: 'edit' });
  // TOP puts the form above the root's own items but still below the logo. Without a direction, as
  // for the other form, it goes to the end.
  manager.pushForm({ formId: top.id, mode: 'edit', direction: 'TOP' });
  await expect.poll(drawn).toEqual(['HEAD', 'CITY', 'FOOT']);
  expect([manager.isFormValid(), one('form > *').matches('.vq-form__logo')]).toEqual([false, true]);

  // HEAD is mandatory and empty, and was the reason why the form was not valid. Once its form is
  // removed it is no longer checked, and the export does not list it either.
  manager.removeForm(top.id);
  expect([drawn(), manager.isFormValid()]).toEqual([['CITY', 'FOOT'], true]);
  expect([exported(), all(`[data-item-id="${top.id}"]`)]).toEqual([[root.id, bottom.id], []]);

  manager.pushForm({ formId: top.id, mode: 'edit' });
  await expect.poll(drawn).toEqual(['CITY', 'FOOT', 'HEAD']);
  // Counts the checks of HEAD after its form has come a second time. A field left over from the
  // first time would be checked as well and make it two.
  const validate = vi.fn();
  manager.registerHandler(VFEC.VALIDATE, 'HEAD', validate);
  manager.model.updateField('HEAD', 'Asha');
  expect([manager.isFormValid(), validate.mock.calls.length]).toEqual([true, 1]);
});

test('each plain form gets its listener once, and a repeated one none', async () => {
  const [tab, other, row] = [1, 2, 3].map((number) => formOf([item(`F${number}`, 'TEXT')]));
  if (!tab || !other || !row) throw new Error('A form is missing.');
  const root = formOf([
    group('TABS', 'TABPANEL', [subForm(tab), subForm(other)]),
    group('BOX', 'PANEL', [rows(row, 2)]),
  ]);
  const started: [string, FormManager][] = [];
  // The form "other" gets no listener, so showing its tab starts nothing. The one for "row" is
  // registered but must not start, since that form is repeated.
  for (const { id } of [root, tab, row]) {
    class Listener {
      constructor(private readonly config: { fm: FormManager }) {}
      registerHandlers() {
        started.push([id, this.config.fm]);
      }
    }
    VFLR.registerListener(id, Listener);
  }
  const { manager } = await openFirst([root, tab, other, row]);
  // Showing the first tab a second time must not start its listener again.
  for (const { id } of [other, tab]) manager.setActiveTab('TABS', id);
  expect(started.map(([id, fm]) => [id, fm === manager])).toEqual([
    [root.id, true],
    [tab.id, true],
  ]);
});

test('rows are numbered without gaps after each removal, and reset returns to the start', async () => {
  const row = formOf([group('SET', 'FIELD-SET', [item('GOODS', 'TEXT')]), item('GAP', 'LINE')]);
  const modelData = { CITY: 'Pune', [row.id]: { GOODS: [...'abcde'] } };
  const { manager, all, field } = await openFirst(
    [formOf([item('CITY', 'TEXT'), rows(row, 5)]), row],
    { modelData },
  );
  const panel = manager.findField(row.id) as LazzyFormPanel;
  // Puts the id and number written on each row beside the text found by position, so a gap, a
  // wrong order or a stale number shows up as a different string.
  const seen = () =>
    all('[data-item-index]').map(
      ({ dataset }, index) =>
        `${dataset.itemId} ${dataset.itemIndex} ${field('GOODS', index).shown()}`,
    );
  const numbered = (goods: string) =>
    [...goods].map((text, index) => `${row.id}_${index} ${index} ${text}`);

  // From abcde the first call takes a, and the second takes two rows from index 1, c and d, which
  // leaves be. Index 7 is beyond the end and changes nothing.
  manager.removeAt(0, row.id);
  panel.removeFrom(1, 2);
  manager.removeAt(7, row.id);
  expect([seen(), panel.addFormQueue, panel.items.length]).toEqual([numbered('be'), 2, 2]);
  await field('GOODS', 1).enter('x');
  await field('CITY').enter('Agra');
  // The form writes into the very object it was given, so the edits can be read from modelData.
  // The reset below must bring that object back too, not only the screen.
  expect(modelData[row.id]).toEqual({ GOODS: ['b', 'x'] });
  panel.removeFrom(1);
  expect(seen()).toEqual(numbered('b'));

  manager.reset();
  expect([seen(), field('CITY').shown()]).toEqual([numbered('abcde'), 'Pune']);
  expect(modelData).toMatchObject({ CITY: 'Pune', [row.id]: { GOODS: [...'abcde'] } });
});

test('Enter submits neither the form nor the inline form of a composite', async () => {
  const { manager, field } = await openFirst([
    formOf([item('CITY', 'TEXT'), group('PHONE', 'FORMCOMPOSIT', [item('NUMBER', 'TEXT')])]),
  ]);
  const cancelled: boolean[] = [];
  // Notes whether the submit was already cancelled when it got here, and then cancels it in any
  // case, so that a failing test does not make the browser leave the page.
  const note = (event: Event) => {
    cancelled.push(event.defaultPrevented);
    event.preventDefault();
  };
  for (const form of manager.getFormView().querySelectorAll('form')) {
    // A submit event bubbles, so one from an inner form would also reach the listener of an outer
    // one. Comparing the target counts it once.
    form.addEventListener('submit', (event) => event.target === form && note(event));
  }
  for (const id of ['CITY', 'NUMBER']) await userEvent.type(field(id).control(), '1{Enter}');
  expect(cancelled).toEqual([true, true]);
  expect(manager.getModelData()).toEqual({ CITY: '1', NUMBER: '1' });
});
