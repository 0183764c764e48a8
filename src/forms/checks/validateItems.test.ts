/*
 * Runs `validateForm` on small forms and reads from the notes which fields were asked and which
 * were marked. The notes matter as much as the result, because a skipped field counts as passed
 * and a true result alone would not show that it was skipped.
 */
import { expect, test } from 'vitest';
import { standIn } from '#test/standIn';
import type { TabPanel } from '../contract/panels';
import { fieldNotes, formOf, itemOf, rowsOf } from './formFixture';
import { validateForm } from './validateItems';

test('the walk goes on after a failure, through containers, rows and added tabs', () => {
  const { steps, field } = fieldNotes();
  const box = (id: string, inner: string) => itemOf(id, 'PANEL', { children: [itemOf(inner)] });
  // The form's own definition lists just the first of these tabs. D is reached because the walk
  // reads the tabs from the drawn panel, where ADDED is the open one.
  const childItems = [box('SHUT', 'NOT_DRAWN'), box('ADDED', 'D')];
  const form = formOf(
    [
      box('BOX', 'A'),
      itemOf('ROWS', 'FORM', { initialMultiplicity: 0, children: [box('INNER', 'B')] }),
      itemOf('TABLE', 'MULTI_FORM', { children: [itemOf('C'), itemOf('NO_COLUMN')] }),
      itemOf('TABS', 'TABPANEL', { children: childItems.slice(0, 1) }),
    ],
    {
      A: field('A', false),
      ROWS: rowsOf({ B: field('B0', true) }, { B: field('B1', false) }),
      TABLE: rowsOf({ C: field('C0', true) }),
      TABS: standIn<TabPanel>({ activeTabId: 'ADDED', childItems }),
      D: field('D', true),
    },
  );
  expect(validateForm(form)).toBe(false);
  // NO_COLUMN and NOT_DRAWN leave no note, since no component is found for them.
  expect(steps.join(', ')).toBe('ask A, A is wrong, ask B0, ask B1, B1 is wrong, ask C0, ask D');
});

test('where all tabs are drawn, all but the disabled ones are asked', () => {
  const { steps, field } = fieldNotes();
  const childItems = ['OPEN', 'SHUT', 'DISABLED'].map((id) =>
    itemOf(id, 'FORM', { children: [itemOf(`${id}_FIELD`)] }),
  );
  const panel = {
    activeTabId: 'OPEN',
    childItems,
    disabledTabs: ['DISABLED'],
    // The walk tests whether this method exists and does not call it. Its presence means that
    // closed tabs are checked too, unless they are listed in `disabledTabs`.
    validateTab: () => true,
  };
  const fields = childItems.map(({ formId }) => [`${formId}_FIELD`, field(formId, true)]);
  const form = formOf([itemOf('TABS', 'TABPANEL')], {
    TABS: standIn<TabPanel>(panel),
    ...Object.fromEntries(fields),
  });
  expect([validateForm(form), steps]).toEqual([true, ['ask OPEN', 'ask SHUT']]);
});

test.each([
  ['hidden', 'TEXT', { isVisible: () => false }],
  ['disabled', 'TEXT', { isDisabled: () => true }],
  ['of the hidden type', 'HIDDEN', {}],
  ['a label', 'LABEL', {}],
  ['a button', 'BUTTON', {}],
])('an item that is %s is not asked', (_, type, state) => {
  const { steps, field } = fieldNotes();
  // The field would fail if asked, so a true result shows that it was passed over.
  const form = formOf([itemOf('A', type)], { A: field('A', false, state) });
  expect([validateForm(form), steps]).toEqual([true, []]);
});

test('an invalid upload panel fails, and is left to its own check to mark', () => {
  const { steps, field } = fieldNotes();
  const form = formOf([itemOf('A', 'UPLOADPANEL')], { A: field('A', false) });
  expect([validateForm(form), steps]).toEqual([false, ['ask A']]);
});

test.each([
  { formPanelRendered: false },
  { hasWrapperEnded: true },
  { awaitsForm: true },
  { lacksData: true },
])('a form with %j is not complete, and so not valid', (state) => {
  // A has no component, so the walk finds nothing to refuse and the false can come only from the
  // given state.
  expect(validateForm({ ...formOf([itemOf('A')], {}), ...state })).toBe(false);
});
