/*
 * Checks the record that `FormScreenView` builds for exports. Items are first registered through
 * `viewOf`, and values or added forms are then reported to the same view. The expectations read
 * the keys, the child lists and the order of the form ids.
 */
import { expect, test } from 'vitest';
import { FormScreenView, type ScreenItem } from './formScreenView';

const field = (itemId: string, more?: ScreenItem) => ({
  formId: 'F',
  itemId,
  xtype: 'wux-textfield',
  visibleInd: 'Y' as const,
  ...more,
});
const form = (formId: string, ...children: ScreenItem[]) => ({
  formId,
  xtype: 'wux-lazzyformpanel',
  bundleKey: 'orders',
  children,
});

/**
 * Items must come in screen order with a form before its fields, because a field looks up its
 * form's bundle when it is recorded. The returned record is the view's own object, so later
 * updates show in it.
 */
function viewOf(...items: ScreenItem[]) {
  const view = new FormScreenView('F');
  for (const item of items) view.updateItemInfo(item);
  return { view, record: view.getFormScreenView() };
}

test('a form lists its fields and sub-forms, and a field without a bundle takes that of its form', () => {
  const [city, address] = [field('CITY'), form('ADDRESS', field('STREET', { formId: 'ADDRESS' }))];
  const { record } = viewOf(form('F', city, address), city, address);
  expect(record.formIds).toEqual(['F', 'ADDRESS']);
  expect(record.SVC.F?.childItem).toEqual(['F|||CITY', 'ADDRESS']);
  expect(record.SVC['F|||CITY']).toEqual({
    VISIBLE_IND: 'Y',
    itemType: 'wux-textfield',
    bundleKey: 'orders',
    screenViewData: '--',
  });
});

test('a container that begins with a tab panel lists the tabs alone', () => {
  // The tab panel is the first child, so its two tabs replace the whole list, and NOTE is left out
  // as well.
  const tabs = field('TABS', { itemType: 'TABPANEL', children: [form('ONE'), form('TWO')] });
  const { record } = viewOf(form('F', tabs, field('NOTE')));
  expect(record.SVC.F?.childItem).toEqual(['ONE', 'TWO']);
});

test('a value counts only for a recorded item, and a widget reports its request instead', () => {
  const panel = field('LIST', { xtype: 'wux-widgetpanel', widgetId: 'PARCELS' });
  const { view, record } = viewOf(field('CITY'), panel);
  const exportParams = [{ WIDGET_ID: 'PARCELS' }];
  view.updateScreenViewData('F', 'CITY', 'Pune');
  // OTHER was never registered, so this value is dropped and creates no entry.
  view.updateScreenViewData('F', 'OTHER', 'Agra');
  view.updateScreenViewData('F', 'LIST', { widgetID: 'PARCELS', exportParams });
  expect(Object.values(record.SVC).map((entry) => entry?.screenViewData)).toEqual([
    'Pune',
    'PARCELS',
  ]);
  expect(record.widgetIds).toEqual([{ widgetID: 'PARCELS', exportParams }]);
});

// NEW is already in `formIds` from its registration, so it has to be taken out before it is
// inserted. "TOP" means index 1 there, since the main form F stays first, but index 0 among the
// children.
test.each([
  ['TOP', ['F', 'NEW', 'OLD'], ['NEW', 'OLD']],
  ['BOTTOM', ['F', 'OLD', 'NEW'], ['OLD', 'NEW']],
] as const)('a form added at the %s stands there once', (direction, formIds, children) => {
  const old = form('OLD', field('A'));
  const { view, record } = viewOf(form('F', old), old, form('NEW', field('B')));
  view.updateParentForm({ formId: 'NEW', direction }, 'F');
  expect([record.formIds, record.SVC.F?.childItem]).toEqual([formIds, children]);
});
