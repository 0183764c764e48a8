/*
 * Feeds one made-up server answer to a DataModel and checks what the panels would read from it.
 * The two tests differ in whether a workspace id is set, which decides if the stored widgets are
 * prepared at all. The bundles added before each test supply the names and descriptions that the
 * expected texts come from.
 */
import { beforeEach, expect, it } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { DataModel } from './dataModel';
import type { StoreContent } from './storeContent';

beforeEach(() => {
  VRB.addBundle('sales', { BIDS_NAME: 'Bids', BIDS_DESC: 'All open bids' });
  // STOCK names a bundle that is not registered, so its name has to come from this one.
  VRB.addBundle('framework', { STOCK_NAME: 'Stock' });
});

/**
 * GONE is listed but has no metadata, while DYV_FORM_WGT has metadata yet must not be offered.
 */
const content = (): StoreContent => ({
  PRODUCT_CATEGORY_WIDGETS_MAP: [
    {
      PRODUCT_CATEGORY: 'LISTS',
      PRODUCT_CATEGORY_DISPLAY_NM: 'Lists',
      WIDGETS: ['BIDS', 'GONE', 'DYV_FORM_WGT', 'STOCK'],
    },
    {
      PRODUCT_CATEGORY: 'OWN',
      PRODUCT_CATEGORY_DISPLAY_NM: 'Own',
      WIDGETS: ['BIDS', 'NAMED'],
    },
  ],
  WIDGET_META_DATA: {
    BIDS: { WIDGET_ID: 'BIDS', WGT_INDEX: 4, BUNDLE_KEY: 'sales', WGT_DISPLAY_NM: 'BIDS_NAME' },
    STOCK: { WIDGET_ID: 'STOCK', WGT_INDEX: '7', BUNDLE_KEY: 'none', WGT_DISPLAY_NM: 'STOCK_NAME' },
    NAMED: { WIDGET_ID: 'NAMED', WGT_DISPLAY_NM: 'X', WIDGET_NAME: 'Its own' } as never,
    DYV_FORM_WGT: { WIDGET_ID: 'DYV_FORM_WGT' },
  },
  SELECTED_WORKSPACE: {
    WORKSPACE_DISPLAY_NM: 'My corner',
    LAYOUTS: [
      {
        LAYOUT_CATAGORY: 'two-column',
        PROPORTION: 99,
        WIDGETS: [
          { WIDGET_ID: 'STOCK', BLOCK_POSITION: 'RIGHT' },
          { WIDGET_ID: 'GONE', BLOCK_POSITION: 'LEFT' },
        ],
      },
    ],
  },
});

it('offers the widgets by category, with the names and descriptions of their bundles', () => {
  const model = new DataModel();
  model.setModelData(content(), true);
  const shown = model
    .getProductCategory()
    .map(({ WIDGETS }) => WIDGETS.map((one) => [one.WIDGET_NAME, one.SHORT_DESC].join(': ')));
  expect(shown).toEqual([
    ['Bids: All open bids', 'Stock: STOCK_DESC'],
    ['Bids: All open bids', 'Its own: NAMED_DESC'],
  ]);
  // Without a workspace id the stored widgets stay empty, although the answer contains a selected
  // workspace.
  expect([model.isUpdate(), model.getSelectedWorkspaceLayoutwidget()]).toEqual([false, []]);
});

it('keeps every widget of the workspace that is being changed', () => {
  const model = new DataModel();
  // The id has to come before the data, because the stored widgets are prepared inside
  // setModelData.
  model.setWorkspaceId('USER_WS_1');
  model.setModelData(content(), true);
  // The highest known WGT_INDEX is the text '7', so GONE gets 7 + 1 = 8. A missing description
  // stays empty here, whereas the offered widgets show its key.
  expect(model.getSelectedWorkspaceLayoutwidget()).toMatchObject([
    { WIDGET_ID: 'STOCK', WIDGET_NAME: 'Stock', SHORT_DESC: '', BLOCK_POSITION: 'RIGHT' },
    { WIDGET_ID: 'GONE', WIDGET_NAME: 'GONE', WGT_INDEX: 8, BLOCK_POSITION: 'LEFT' },
  ]);
  expect([
    model.getSelectedWorkspaceDisplayName(),
    model.getSelectedWorkspaceLayoutCategory(),
    model.getSelectedWorkspaceLayoutProportion(),
  ]).toEqual(['My corner', 'TWO-COLUMN', '99']);
});
