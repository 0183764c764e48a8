/*
 * Checks the arrangement that a saved view stores, the list of views on a widget record, and the
 * data for showing another view. The arrangement is encoded text, so the tests decode it before
 * comparing.
 */
import { expect, it } from 'vitest';
import { decode } from '#core/values/encoding';
import type { ColumnState } from '#workspace/contract/listView';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import { addView, dropView } from './ownViews';
import { viewState } from './viewState';
import { viewDescriptor, viewsOf } from './viewsList';

const column = (id: string, _position: number): ColumnState => ({
  _id: id,
  _dataindex: id,
  _position,
  _hidden: 'N',
});

it('keeps the columns in the order to which the user has moved them', () => {
  const list = {
    sortInfo: { _field: 'A' },
    headerArrayContent: [column('A', 0), column('B', 1), column('C', 7)],
    saveAsColFilters: [{ _field: 'B' }],
  };
  // B is first on the screen and gets position 0, and A gets 1. C is not among the ids and keeps
  // 7. The array itself stays in its old order.
  expect(decode(viewState(['B', 'A'], list))).toEqual({
    _sortInfo: { _field: 'A' },
    _colProperties: [column('A', 1), column('B', 0), column('C', 7)],
    _colFilters: [{ _field: 'B' }],
  });
});

it('keeps what a chart tells of itself', () => {
  const chart = { _sortInfo: [1], _colProperties: [2], _colFilters: [3], isCustomizerData: 'Y' };
  expect(decode(viewState([], {}, chart))).toEqual(chart);
});

it('a widget lists the views that its user has saved', () => {
  // An empty string stands for no views here, and adding must turn it into an array.
  const widget: WidgetRecord = { VIEWS_LIST: '' };
  addView(widget, { VIEW_ID: 'V9', VIEW_DISPLAY_NM: 'Mine', FLD_OD_GCIF: '7' });
  addView(widget, { VIEW_ID: 'V8', VIEW_DISPLAY_NM: 'Other' });
  expect(viewsOf(widget)[0]).toMatchObject({ VIEW_DISPLAY_NM: 'Mine', OD_GCIF: '7' });
  dropView(widget, 'V9', {});
  expect(viewsOf(widget).map(({ VIEW_ID }) => VIEW_ID)).toEqual(['V8']);
});

it.each([
  ['GROUP', 'inner'],
  ['MAP', 'outer'],
] as const)('a %s takes its %s additional data', (FLD_VIEW_TYPE, expected) => {
  // The two values differ to show their source: a view that holds records takes the data inside
  // its metadata, and a map takes the data beside it.
  const VIEW_MD = { FLD_VIEW_TYPE, VIEW_ADDL_MD: 'inner' };
  const view = viewDescriptor({ VIEWS_LIST: [] }, { VIEW_MD, VIEW_ADDL_MD: 'outer' });
  expect(view).toMatchObject({ VIEW_ADDL_MD: expected, VIEWS_LIST: [] });
});
