/*
 * Tests how tab handlers allow or refuse a change, how a tab finds its label, how tabs are
 * disabled, and how their fields are checked. The handler tests register one mock through
 * formWith. The validity tests share openTabs, whose panel really changes its open tab and whose
 * fields log each step, so a test can compare both the result and the order in which tabs were
 * opened and fields were asked.
 */
import { expect, test, vi } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { fieldNotes, formOf, itemOf, rowsOf } from '../checks/formFixture';
import type { FormField } from '../contract/field';
import type { ItemConfig } from '../contract/itemConfig';
import type { TabPanel } from '../contract/panels';
import { VFEC } from '../formEvents';
import { announceTab, isTabChangeAllowed, setTabEnabled } from './tabChange';
import { tabLabelOf } from './tabSettings';
import { isTabFormValid, mayLeaveTab, validateFormPanelTabs } from './tabValidity';

function formWith(event: string, result: unknown) {
  const handler = vi.fn(() => result);
  // The key joins the event and the panel's id, so the handler is found only for this event on
  // TABS. The scope is a plain text that the mock's contexts can be compared with.
  const register = { [`${event}|TABS`]: { event, handler, mScope: 'listener' } };
  return { handler, form: { register, applyConditions: vi.fn() } };
}

test.each([
  [{}, VFEC.BEFORE_TAB_CHANGE],
  [{ isWizard: true, submitHandler: true }, VFEC.BEFORE_STEP_CHANGE],
  [{ submitHandler: true }, VFEC.WIZARD_SUBMIT],
])('the change %j asks %s, which refuses with false alone', (kind, event) => {
  const change = { ...kind, newTabId: 'TWO', oldTabId: 'ONE', targetIndex: 1, currIndex: 0 };
  const { form, handler } = formWith(event, false);
  expect(isTabChangeAllowed(form, 'TABS', change)).toBe(false);
  expect([handler.mock.contexts, handler.mock.calls]).toEqual([
    ['listener'],
    [[form, 'TWO', 'ONE', 1, 0]],
  ]);
  // No handler is registered for OTHER, so the result is undefined, which allows the change.
  expect(isTabChangeAllowed(form, 'OTHER', change)).toBe(true);
  // Only false itself refuses; 0 is falsy but still allows the change.
  expect(isTabChangeAllowed(formWith(event, 0).form, 'TABS', change)).toBe(true);
});

test('a drawn tab follows the conditions before its handler runs', () => {
  const { form, handler } = formWith(VFEC.AFTER_STEP_CHANGE, false);
  expect(announceTab(form, 'TABS')).toBe(false);
  expect(form.applyConditions).toHaveBeenCalledBefore(handler);
});

test("a tab shows a title of its own bundle, else of the framework's, else the title itself", () => {
  VRB.addBundle('goods', { LBL_ITEMS: 'Goods' });
  VRB.addBundle(VRB.getFWBundleKey(), { LBL_ITEMS: 'Items', LBL_NOTES: 'Notes' });
  const labels = ['ITEMS', 'NOTES', 'Papers'].map((formTitle) =>
    tabLabelOf({ formTitle, bundleKey: 'goods' } as ItemConfig),
  );
  expect(labels).toEqual(['Goods', 'Notes', 'Papers']);
});

test('one call enables a tab, however often it was disabled', () => {
  const panel = { disabledTabs: ['ONE'] };
  // All three flags disable the tab, yet TWO is listed once, because its id is filtered out before
  // it is appended.
  for (const flag of [false, '', undefined]) setTabEnabled(panel, 'TWO', flag);
  expect(panel.disabledTabs).toEqual(['ONE', 'TWO']);
  setTabEnabled(panel, 'TWO', 'Y');
  expect(panel.disabledTabs).toEqual(['ONE']);
});

/** ONE is open and invalid, and TWO is valid. The panel changes tabs like a tab strip. */
function openTabs(settings: Partial<TabPanel> = {}) {
  const { steps, field } = fieldNotes();
  // A lies inside a container and B directly in the tab, which lets the tests show that an invalid
  // A doesn't stop the check before B.
  const box = itemOf('BOX', 'PANEL', { children: [itemOf('A')] });
  const childItems = [
    itemOf('ONE', 'FORM', { children: [box, itemOf('B'), itemOf('C')] }),
    itemOf('TWO', 'FORM', { children: [itemOf('D')] }),
  ];
  const panel = {
    ...{ itemId: 'TABS', childItems, activeTabId: 'ONE', disabledTabs: [] },
    removeTabItem: () => {},
    ...settings,
  };
  const fields: Record<string, FormField> = { TABS: panel, D: field('D', true) };
  for (const id of ['A', 'B', 'C']) fields[id] = field(id, false);
  const form = {
    ...formOf([itemOf('TABS', 'TABPANEL')], fields),
    register: {},
    designerMode: false,
    setActiveTab(_panelId: string | null, formId: string): undefined {
      // The attempt is logged before it is decided, so a refused change also leaves its step.
      steps.push(`open ${formId}`);
      const isDisabled = settings.disabledTabs?.includes(formId);
      // Leaving the open tab may itself check that tab's fields, which is how A and B get asked
      // while TWO is the tab in question. If the change is refused, activeTabId stays ONE.
      if (!isDisabled && mayLeaveTab(form, panel, panel.activeTabId)) panel.activeTabId = formId;
    },
  };
  // Steps with ' is ' in them are left out, so that only openings and questions remain to compare.
  const asked = () => steps.filter((step) => !step.includes(' is ')).join(', ');
  return { form, panel, fields, asked };
}

// In the second case, ONE must be valid before it is left. B fails, so TWO stays shut and counts
// as invalid without D being asked. In the third, TWO stays shut too, but counts as valid because
// it is disabled.
test.each([
  [{}, true, 'open TWO, ask D'],
  [{ validOnSwitchInd: 'Y' }, false, 'open TWO, ask A, ask B'],
  [{ disabledTabs: ['TWO'] }, true, 'open TWO'],
])('with %j the shut tab is valid: %s', (settings, isValid, steps) => {
  const { form, asked } = openTabs(settings);
  // The array is evaluated from left to right, so the check has run before its steps are read.
  expect([isTabFormValid(form, { formId: 'TWO' }), asked()]).toEqual([isValid, steps]);
});

test('a panel that draws all its tabs checks one without opening it, unless it is disabled', () => {
  const validateTab = vi.fn(() => false);
  const { form, panel, asked } = openTabs({ validateTab });
  const address = { formId: 'TWO' };
  expect([isTabFormValid(form, address), asked()]).toEqual([false, '']);
  expect(validateTab).toHaveBeenCalledWith(panel.childItems[1], address);
  panel.disabledTabs = ['TWO'];
  // The mock would still return false, so true shows that the disabled list is consulted first.
  expect(isTabFormValid(form, address)).toBe(true);
});

test('every listed tab is checked, each up to its first invalid field outside a container', () => {
  const { form, asked } = openTabs();
  expect(validateFormPanelTabs(form, ['ONE', 'TWO'], 'TABS')).toBe(false);
  // C is missing because the check of ONE ends at B. TWO is still opened and checked after that
  // failure.
  expect(asked()).toBe('ask A, ask B, open TWO, ask D');
  // Without a list there is nothing to check, which counts as valid, whereas an id that no tab has
  // counts as invalid.
  expect(validateFormPanelTabs(form)).toBe(true);
  expect(validateFormPanelTabs(form, ['UNKNOWN'], 'TABS')).toBe(false);
});

test('a panel in a row is judged by the fields of that row', () => {
  const { form, fields, panel } = openTabs();
  // The first row holds the panel and the invalid fields, the second only the panel. ONE is
  // therefore invalid in row 0, and valid in row 1, where no field objects.
  const inRow = { ...form, ...formOf([], { ROWS: rowsOf(fields, { TABS: panel }) }) };
  const isValid = (index: number) =>
    isTabFormValid(inRow, { formId: 'ONE', tabPanelId: 'TABS' }, index, 'ROWS');
  expect([isValid(0), isValid(1)]).toEqual([false, true]);
});

test('the designer may leave an invalid tab', () => {
  const { form, panel } = openTabs({ validOnSwitchInd: 'Y' });
  // ONE is invalid and the panel demands a valid tab, so only designerMode can make this true.
  expect(mayLeaveTab({ ...form, designerMode: true }, panel, 'ONE')).toBe(true);
});
