/*
 * Tests the form manager's operations against components and wrappers made of spies. A spy writes
 * each call to the shared list `calls` as text like "main.show()", so a test can compare targets,
 * arguments and order at once. Forms from startForm are not drawn until finishRender, which lets
 * the tests see calls wait; those from drawnForm act directly. Where a test checks in stages,
 * takeCalls returns the list and empties it.
 */
import { describe, expect, it, vi } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { VFEC } from '../../formEvents';
import { calls, drawnForm, rowsOf, spy, startForm, takeCalls } from '../fixtures';
import type { FormManager } from '../formManager';

/**
 * The replacement turns the line breaks and indents into single spaces, the separator that the
 * other lists of members for `spy` have.
 */
const fieldMembers =
  `show hide enable disable setReadOnly reset setFieldValue markInvalid clearInvalid
  focus updateComboRawStore setDisabledDates setDisabledDatesText setMinValue setMaxValue setStepValue
  setdefaultValue setFieldLabel setTitle addClass removeClass addCustomLayout displayMenu
  getDisplayValue getStoreCount validate setDecimalPrecision refreshWidgetData`.replace(
    /\s+/g,
    ' ',
  );

/** The item "A" is on the main form and in both rows. Those in the rows are not form fields. */
function components() {
  // The name given to the spy shows up in the recorded call, which tells the two rows apart:
  // "first" has index 0 and "second" has index 1.
  const row = (name: string) => ({ A: spy(name, fieldMembers, { isFormField: false }) });
  const ROWS = { ...spy('ROWS', 'addNext removeAt'), ...rowsOf(row('first'), row('second')) };
  return { A: spy('main', fieldMembers), ROWS };
}

/**
 * Looks the operation up by its name and passes the form as `this`, which the operations need. It
 * also lets a case pass values of any type.
 */
const call = (form: FormManager, name: string, ...given: unknown[]) =>
  Reflect.get(form, name).apply(form, given);

// A case holds the operation, the arguments between the item id and the row, and the recorded call
// without the component's name. The pairs with true and a string show that only the boolean counts
// as set: 'Y' makes clearValues empty the field instead of resetting it. The empty value that it
// passes is recorded as nothing between the brackets.
describe.each([
  ['setVisibleFields', [true], 'show()'],
  ['setVisibleFields', ['true'], 'hide()'],
  ['setEnabledFields', [true], 'enable()'],
  ['setEnabledFields', ['Y'], 'disable()'],
  ['setReadOnlyFields', [true], 'setReadOnly(true)'],
  ['clearValues', [true], 'reset()'],
  ['clearValues', ['Y'], 'setFieldValue()'],
  ['addCssClass', ['wide'], 'addClass(wide)'],
  ['removeCssClass', ['wide'], 'removeClass(wide)'],
  ['markInvalid', ['Not known'], 'markInvalid(Not known)'],
  ['clearInvalid', [], 'clearInvalid()'],
  ['focus', [], 'focus()'],
  ['setFocus', [], 'focus()'],
  ['updateComboRawStore', [['PN'], ['Pune']], 'updateComboRawStore(PN,Pune)'],
  ['getDropDownDisplayValue', ['PN'], 'getDisplayValue(PN)'],
  ['getComboStoreCount', [], 'getStoreCount()'],
  ['setDisabledDates', [['01/01/2026'], 'Shut'], 'setDisabledDates(01/01/2026,Shut)'],
  ['setDisabledDatesText', ['Shut'], 'setDisabledDatesText(Shut)'],
  ['setMinValue', [1], 'setMinValue(1)'],
  ['setMaxValue', [9], 'setMaxValue(9)'],
  ['setStepValue', [2], 'setStepValue(2)'],
  ['setdefaultValue', [3], 'setdefaultValue(3)'],
  ['setLabel', ['Buyer'], 'setFieldLabel(Buyer)'],
  ['setPanelTitle', ['Buyer'], 'setTitle(Buyer)'],
  ['addCustomLayout', ['wide'], 'addCustomLayout(wide)'],
  ['displayMenu', ['menu'], 'displayMenu(A,menu)'],
])('%s with %j', (name, given, expected) => {
  // These operations take a list of ids, the others a single one. A new case whose operation takes
  // a list has to match this pattern.
  const takesList = /Fields$|^clearValues|CssClass$/.test(name);
  // The missing id comes first, to prove that it does not keep the next one from being handled.
  const target = (itemId: string) => (takesList ? ['MISSING', itemId] : itemId);

  it('waits for the render, and reaches only the field at its address', () => {
    const form = startForm({ components: components() });
    expect(call(form, name, target('A'), ...given, 1, 'ROWS')).toBeUndefined();
    // A list is queued as one call per id, so two entries wait for MISSING and A.
    expect([calls, form.func_queue.length]).toEqual([[], takesList ? 2 : 1]);
    form.finishRender();
    // Of these four calls, only the first finds a component. Row 2 does not exist, "A" has no
    // rows, and the last id is unknown. None of them may fall back to the field on the main form.
    call(form, name, target('A'), ...given);
    call(form, name, target('A'), ...given, 2, 'ROWS');
    call(form, name, target('A'), ...given, 0, 'A');
    call(form, name, target('MISSING'), ...given);
    // The call for row 1 was made before the render, so it comes first.
    expect(calls).toEqual([`second.${expected}`, `main.${expected}`]);
  });
});

// These operations do not share the order of id, arguments and row, so each case lists its
// arguments in full. The comparison is exact: addNext also evaluates the conditions of the last
// row, but this must not call a component.
it.each([
  ['validateFields', ['A'], 'main.validate()'],
  ['reloadData', ['A'], 'main.refreshWidgetData()'],
  ['setDecimalPrecision', ['A', 3], 'main.setDecimalPrecision(3)'],
  [
    'addDataItemCallback',
    [{ item_Id: 'A', keyArrray: ['PN'], valArrray: ['Pune'], index: 0, formId: 'ROWS' }],
    'first.updateComboRawStore(PN,Pune)',
  ],
  ['addNext', ['ROWS'], 'ROWS.addNext()'],
  ['removeAt', [1, 'ROWS'], 'ROWS.removeAt(1)'],
  ['reset', [], 'wrapper.reset()'],
  ['setActiveTab', ['TABS', 'G', 0, 'ROWS'], 'wrapper.setActiveTab(TABS,G,0,ROWS)'],
  ['setEnabledTabs', ['TABS', ['G'], false], 'wrapper.setEnabledTabs(TABS,G,false)'],
  ['addTab', ['TABS', 'tab'], 'wrapper.addTab(TABS,tab)'],
  ['removeTab', ['TABS', 'G'], 'wrapper.removeTab(TABS,G)'],
  ['setAreaExpanded', [['SET'], true], 'wrapper.setAreaExpanded(SET,true)'],
])('%s waits for the render', (name, given, expected) => {
  const members = 'reset setActiveTab setEnabledTabs addTab removeTab setAreaExpanded';
  const form = startForm({ components: components(), wrapper: spy('wrapper', members) });
  call(form, name, ...given);
  expect(calls).toEqual([]);
  form.finishRender();
  expect(calls).toEqual([expected]);
});

// The first two cases pass a bare id where a list is expected; the others lack the label, title,
// class or key.
it.each([
  ['setVisibleFields', ['A', false]],
  ['clearValues', ['A']],
  ['setLabel', ['A', '']],
  ['setPanelTitle', ['A', '']],
  ['addCssClass', [['A'], '']],
  ['getDropDownDisplayValue', ['A', '']],
])('%s refuses %j', (name, given) => {
  // The form is already drawn, so an empty list means that the call was refused and is not just
  // waiting.
  call(drawnForm({ components: components() }), name, ...given);
  expect(calls).toEqual([]);
});

it('an error comes from the bundle of its field, and only a form field is marked', () => {
  VRB.addBundle('own', { ERR_LATE: 'Too late' });
  const A = spy('A', 'doResize markInvalid', { bundleKey: 'own' });
  const PANEL = spy('PANEL', 'markInvalid focus', { isFormField: false });
  const form = drawnForm({ components: { A, PANEL } });
  form.markInvalid('A', 'LATE');
  // Neither this call nor the next one may reach the panel, as it is no form field. setFocus below
  // does reach it.
  form.markInvalid('PANEL', 'LATE');
  form.focus('PANEL');
  expect(takeCalls()).toEqual(['A.doResize()', 'A.markInvalid(Too late)']);
  form.setFocus('PANEL');
  expect(calls).toEqual(['PANEL.focus()']);
});

it('clearing empties field and model, and is no change', () => {
  const changed = vi.fn();
  const all = components();
  const form = drawnForm({ components: all, modelData: { A: 'a', ROWS: { A: ['b', 'c'] } } });
  form.registerHandler(VFEC.CHANGE, 'A', changed);
  form.clearValues(['A', 'MISSING']);
  // The flag has to be given here, because the row comes after it. Row 1 holds 'c', so 'b' in row
  // 0 must stay.
  form.clearValues(['A'], false, 1, 'ROWS');
  expect([form.getModelData(), all.A.value]).toEqual([{ A: '', ROWS: { A: ['b', ''] } }, '']);
  expect([changed.mock.calls, form.model.dataChanged]).toEqual([[], false]);
});

it('only a true or false flag says whether a field may stay empty', () => {
  // A plain object is enough, since the operation sets the property and calls nothing.
  const A = { allowBlank: false };
  const form = drawnForm({ components: { A } });
  call(form, 'setAllowBlank', 'A', 'Y');
  expect(A.allowBlank).toBe(false);
  form.setAllowBlank('A', true);
  expect(A.allowBlank).toBe(true);
});

it('a binding that sizes by script lays the form out after each change', () => {
  const ownerCt = spy('set', 'doLayout');
  const A = spy('A', 'showItem hideItem show hide disable', { ownerCt });
  // The form's own panel lies in "window", while A lies in "set", so the record shows which
  // container was laid out.
  const wrapper = { getItem: () => ({ ownerCt: spy('window', 'doLayout') }) };
  const form = drawnForm({ components: { A, B: spy('B', 'show doResize') }, wrapper });
  form.setVisibleFields(['A', 'B'], true);
  form.setEnabledFields(['A'], false);
  form.redoLayout();
  // A has showItem, which is preferred to show. B has only show, and is resized after it. A change
  // of visibility lays out the window, but disabling A lays out only its own container.
  expect(calls.join(' ')).toBe(
    'A.showItem() window.doLayout() B.show() B.doResize() window.doLayout() A.disable() set.doLayout() window.doLayout()',
  );
});

it('getters return what the component says, and a fixed value for one that is missing', () => {
  const A = { isFormField: true, getStoreCount: () => 0, getComponentDOM: () => 'cell' };
  const B = { isFormField: true, el: { dom: 'input' } };
  const wrapper = { getLastFocussedField: () => ({ itemId: 'A' }) };
  const form = drawnForm({ components: { A, B, ROWS: rowsOf({}, {}) }, wrapper });
  const ids = ['A', 'B', 'ROWS', ''];
  // A count of 0 must come back as 0, and not as the null that stands for a missing answer.
  expect(ids.map((id) => form.getComboStoreCount(id))).toEqual([0, null, null, null]);
  expect(ids.map((id) => form.getFieldDom(id))).toEqual(['cell', 'input', '', '']);
  expect(['ROWS', ''].map((id) => form.getNumberOfSubForms(id))).toEqual([2, undefined]);
  expect([form.displayMenu('A', {}), form.getFocussedField()]).toEqual([null, { itemId: 'A' }]);
});

it('a search that fails finds nothing', () => {
  // The form is not drawn yet, and the search answers null at once instead of waiting.
  expect(startForm({ components: components() }).findField('A')).toBeNull();
});

it('a server may send null for the items of a field, which has none', () => {
  const A = spy('A', 'setFieldLabel');
  // The cast lets null past the type. A default parameter would not help here, as it replaces only
  // undefined.
  const item = { itemId: 'A', itemType: 'TEXT', children: null } as never;
  const form = drawnForm({ components: { A }, definition: { children: [item] } });
  form.setLabel('A', 'Name');
  expect(takeCalls()).toEqual(['A.setFieldLabel(Name)']);
});

it('of equal calls for a field in a closed tab, only the last one waits', () => {
  const shown: Record<string, object> = {};
  const tab = { itemId: 'TABS', itemType: 'TABPANEL', children: [{ itemId: 'A' }] } as never;
  const form = drawnForm({ components: shown, definition: { children: [tab] } });
  // This has the same flag as the calls below but another address, so it must not be merged with
  // them.
  form.setEnabledFields(['A'], true, 0, 'ROWS');
  // The third call equals the first and replaces it, which leaves false and then true. If the
  // third were dropped instead, the field would end up disabled.
  for (const isEnabled of [true, false, true]) form.setEnabledFields(['A'], isEnabled);
  // The components appear only now, as if the tab had been opened. applyConditions then makes the
  // waiting calls run.
  Object.assign(shown, {
    A: spy('A', 'enable disable'),
    ROWS: rowsOf({ A: spy('row', 'enable') }),
  });
  form.applyConditions();
  expect(takeCalls()).toEqual(['row.enable()', 'A.disable()', 'A.enable()']);
});

it('only a sub-form can be removed', () => {
  const removeForm = vi.fn();
  const G = { formData: { xtype: 'wux-lazzyformpanel' } };
  const form = drawnForm({ components: { A: {}, G }, wrapper: { removeForm } });
  // A is found but is no form panel, and MISSING is not found, so the wrapper is called once, with
  // the component G and not its id.
  for (const formId of ['A', 'G', 'MISSING']) form.removeForm(formId);
  expect(removeForm.mock.calls).toEqual([[G]]);
});
