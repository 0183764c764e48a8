/*
 * Builds metadata from small literal records and checks what the readers return, with no server
 * involved. The readers take the device and the channel from the shared `systemPreferences`, so
 * both are set before each test: device "M" decides which columns remain, and channel "3" which
 * bottom buttons.
 */
import { beforeEach, expect, test } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { clone } from '#core/values/copy';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { ViewMetadata } from './viewRecords';
import { WidgetMetadata } from './widgetMetadata';

const metadataOf = (view: ViewMetadata) => new WidgetMetadata({ VIEW_MD: view });

beforeEach(() => {
  systemPreferences.setDevice('M');
  systemPreferences.setChannel('3');
});

test('columns for other devices are left out, then those that are hidden', () => {
  const metadata = metadataOf({
    FLD_COLUMN_LIST: [
      { FLD_COLUMN_ID: 'all', FLD_CHANNEL_ID: 'A' },
      { FLD_COLUMN_ID: 'desktop', FLD_CHANNEL_ID: 'D' },
      { FLD_COLUMN_ID: 'hidden', FLD_CHANNEL_ID: 'A', FLD_VISIBLE_IND: 'N' },
      { FLD_COLUMN_ID: 'phone', FLD_CHANNEL_ID: 'D,M', FLD_DATA_TYPE: 'date' },
      { FLD_COLUMN_ID: 'none' },
    ],
  });
  const ids = metadata.getColumnList().map(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID);
  // A column without a channel is dropped, unlike one marked "A". The hidden one is still here,
  // because only `getVisibleColumns` looks at its flag.
  expect(ids).toEqual(['all', 'hidden', 'phone']);
  // `getColType` is passed without its object, which works only as long as it does not use `this`.
  expect(metadata.getVisibleColumns().map(metadata.getColType)).toEqual([undefined, 'date']);
  // Positions count from zero among the visible columns: 0 is "all", 1 is "phone" and 2 is past
  // the end.
  expect([1, 2].map((index) => metadata.getColumnNameByIndex(index))).toEqual(['phone', undefined]);
});

test('bottom buttons follow the channel, and an empty list is left out', () => {
  const shown = { FLD_BBAR_BTN_ID: 'OK', FLD_CHANNEL_ID: '3' };
  // "M" is the current device but not the current channel, so filtering by the wrong preference
  // would keep the second button.
  const buttons = { POSITIVE_BUTTONS: [shown, { FLD_CHANNEL_ID: 'M' }], NEGATIVE_BUTTONS: [] };
  expect(metadataOf({ FLD_BBAR_BUTTONS: buttons }).getBBarButtons()).toEqual({
    POSITIVE_BUTTONS: [shown],
  });
  expect(metadataOf({ FLD_BBAR_BUTTONS: '' }).getBBarButtons()).toEqual({});
});

test('the context menu has the texts of the framework, else their keys', () => {
  VRB.addBundle('framework', { EDIT: 'Edit' });
  // The empty node must disappear without leaving a gap. "VIEW" has no text in the bundle, so its
  // key becomes the title.
  const child_nodes = [
    { menu_id: 'RM_EDIT_MENU', display_key_nm: 'EDIT' },
    {} as never,
    { menu_id: 'RM_VIEW_MENU', display_key_nm: 'VIEW' },
  ];
  const menu = new WidgetMetadata({ CONTEXT_MENU_LIST: [{ child_nodes }] }).getContextMenu();
  expect(menu).toMatchObject([
    {
      TITLE: 'Edit',
      MENU_ID: 'RM_EDIT_MENU',
      ICON_CLS: 'RM_EDIT_MENU_CLS',
      BUTTON_CLS: 'rm_edit_menubtn',
    },
    { TITLE: 'VIEW' },
  ]);
  expect(new WidgetMetadata({ CONTEXT_MENU_LIST: '' }).getContextMenu()).toEqual([]);
  const empty = new WidgetMetadata({ CONTEXT_MENU_LIST: [{ child_nodes: '' }] });
  expect(empty.getContextMenu()).toEqual([]);
});

test.each([
  [[{ FLD_COLUMN_ID: 'a' }], 1],
  ['[{"FLD_COLUMN_ID":"a"}]', 1],
  ['', 0],
  ['{broken', 0],
  ['{"FLD_COLUMN_ID":"a"}', 0],
  [undefined, 0],
])('saved filters %j are a list of %i', (FILTERS, length) => {
  expect(metadataOf({ FILTERS }).getViewFilters()).toHaveLength(length);
});

test('a copy answers like the original, and changes in it stay there', () => {
  const metadata = metadataOf({ FLD_VIEW_TYPE: 'CHART' });
  metadata.WIDGET_ID = 'W1';
  const copy = clone(metadata);
  expect([copy.isChartView(), copy.getWidgetMD().WIDGET_ID]).toEqual([true, 'W1']);
  // This changes the view in place, so a copy that shared its nested records would turn the
  // original into a list too.
  Object.assign(copy.getViewMD() ?? {}, { FLD_VIEW_TYPE: 'LIST' });
  expect([copy.isChartView(), metadata.isChartView()]).toEqual([false, true]);
});

test('a container widget has no view', () => {
  const metadata = new WidgetMetadata({ MULTI_WIDGET_MD: { LAYOUT: 'TAB' } });
  expect([metadata.getViewType(), metadata.getColumnList()]).toEqual([undefined, []]);
});
