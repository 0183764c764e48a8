import { bundleOf, nameOf, type Widget } from '../../builders/widgets';
import { placedWidgets, type Workspace } from '../../builders/workspaces';
import type { Context } from '../../core/marketplace';
import { header } from '../../core/transport/envelopes';
import type { Fields } from '../../core/transport/request';
import { versionOf } from '../../core/versions';

interface Category {
  id: string;
  /** The caption or its key. */
  name: string;
  /** The ids of the widgets. A user may not have all of them. */
  widgets: string[];
}

/** These widgets also work outside their own workspaces. */
const deskCategories: Category[] = [
  {
    id: 'LISTS',
    name: 'LBL_STORE_LISTS',
    widgets: ['LATEST_INVOICES_APP', 'RECEIPTS_APP', 'SALES_GROUPS_APP', 'CATEGORIES_APP'],
  },
  {
    id: 'CHARTS',
    name: 'LBL_STORE_CHARTS',
    widgets: ['SALES_BY_CITY_APP', 'ORDERS_BY_STAGE_APP', 'SALES_BY_MONTH_APP', 'PAID_SHARE_APP'],
  },
  {
    id: 'PEOPLE',
    name: 'LBL_STORE_PEOPLE',
    widgets: ['ORG_EXAMPLE_APP', 'TREE_EXAMPLE_APP'],
  },
];

/** A phone shows the ids and captions as they are. */
const phoneGroups: Category[] = [
  {
    id: 'Sales',
    name: 'Sales',
    widgets: ['ORDERS_APP', 'OPEN_CLAIMS_APP', 'CLOSED_CLAIMS_APP'],
  },
  {
    id: 'Charts',
    name: 'Charts',
    widgets: ['SALES_BY_CITY_APP', 'ORDERS_BY_STAGE_APP', 'SALES_BY_MONTH_APP', 'PAID_SHARE_APP'],
  },
  {
    id: 'Office',
    name: 'Office',
    widgets: ['CALENDAR_EXAMPLE_APP', 'TREE_EXAMPLE_APP', 'ORG_EXAMPLE_APP', 'MAP_EXAMPLE_APP'],
  },
];

/** The app shows everything under this id. */
const all: Category = {
  id: 'ALL',
  name: 'All',
  widgets: phoneGroups.flatMap(({ widgets }) => widgets),
};

const phoneCategories = [all, ...phoneGroups];

/** The store shows these ids as they are, and ignores their letter case. */
const layouts = ['Stack', 'Two-column', 'Three-column'];

/** Describes the workspace that the user wants to change. */
const selected = (workspace: Workspace) => ({
  ...versionOf(workspace),
  WORKSPACE_DISPLAY_NM: workspace.WORKSPACE_DISPLAY_NM,
  LAYOUTS: workspace.CHILD_LAYOUTS.map(({ LAYOUT_LAYOUT, LAYOUT_PROPORTION, CHILD_WIDGETS }) => ({
    LAYOUT_CATAGORY: LAYOUT_LAYOUT,
    PROPORTION: LAYOUT_PROPORTION,
    WIDGETS: CHILD_WIDGETS.map(({ WIDGET_ID, BLOCK_POSITION }) => ({ WIDGET_ID, BLOCK_POSITION })),
  })),
});

/** Offers the widgets for the users' own workspaces. The app searches their names as they are. */
export function appCatalogue({ WORKSPACE_ID }: Fields, context: Context) {
  const { user, widgets, workspaces, texts } = context;
  const categories = user.binding === 'desktop' ? deskCategories : phoneCategories;
  const workspace = workspaces.find((one) => one.WORKSPACE_ID === WORKSPACE_ID);

  function metadataOf(widget: Widget, index: number) {
    const category = categories.findLast((one) => one.widgets.includes(widget.id));
    return {
      WIDGET_ID: widget.id,
      WGT_INDEX: index + 1,
      BUNDLE_KEY: bundleOf(widget),
      WGT_DISPLAY_NM: nameOf(widget, texts),
      PRODUCT_CATEGORY: category?.id,
      PRODUCT_CATEGORY_DISPLAY_NM: category?.name,
    };
  }

  const describedIds = new Set([
    ...categories.flatMap((one) => one.widgets),
    ...(workspace ? placedWidgets(workspace) : []),
  ]);
  const described = [...describedIds].flatMap((id) => widgets.get(id) ?? []).map(metadataOf);
  return {
    ...header,
    WIDGET_META_DATA: Object.fromEntries(described.map((one) => [one.WIDGET_ID, one])),
    PRODUCT_CATEGORY_WIDGETS_MAP: categories.map(({ id, name, widgets: ids }) => ({
      PRODUCT_CATEGORY: id,
      PRODUCT_CATEGORY_DISPLAY_NM: name,
      BUNDLE_KEY: 'fulfilment',
      WIDGETS: ids.filter((one) => widgets.has(one)),
    })),
    LAYOUTS: layouts.map((LAYOUT_ID) => ({ LAYOUT_ID })),
    ...(workspace && { SELECTED_WORKSPACE: selected(workspace) }),
  };
}
