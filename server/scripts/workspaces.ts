import { examples } from '../widgets/examples';
import { listExamples } from '../widgets/lists';
import texts from './texts.json';
import records from './workspaces.json';

// The order workspace is written out; the others take from it what they do not change.
const orders = records[0] as (typeof records)[0];
const ordersLayout = orders.CHILD_LAYOUTS[0] as (typeof orders.CHILD_LAYOUTS)[0];

/** Holds one widget without content. */
const layout = (id: string, parent = '') => ({
  ...ordersLayout,
  LAYOUT_ID: id,
  LAYOUT_DISPLAY_NM: `LBL_${id}`,
  PARENT_LAYOUT: parent,
  CHILD_WIDGETS: ordersLayout.CHILD_WIDGETS.map((widget) => ({
    ...widget,
    WIDGET_ID: 'SAMPLE_EMPTY_APP',
    WGT_TITLE: `LBL_${id}`,
    WGT_HEADER_IND: 'Y',
  })),
});

/** A menu of layouts shows their names as they stand, so these are no keys. */
const withPlainName = (one: ReturnType<typeof layout>) => ({
  ...one,
  LAYOUT_DISPLAY_NM: (texts.fulfilment as Record<string, string>)[one.LAYOUT_DISPLAY_NM],
});

const workspace = (id: string, kind: string, layouts: object[]) => ({
  ...orders,
  WORKSPACE_ID: id,
  WORKSPACE_DISPLAY_NM: `LBL_${id}`,
  WORKSPACE_LAYOUT: kind,
  CHILD_LAYOUTS: layouts,
});

/** All widgets one below the other. */
const widgetsLayout = (
  id: string,
  widgets: { id: string; title: string; isContainer?: boolean }[],
) => ({
  ...layout(id),
  CHILD_WIDGETS: layout(id).CHILD_WIDGETS.flatMap((widget) =>
    widgets.map((one, index) => ({
      ...widget,
      WIDGET_ID: one.id,
      CONTAINER_FLAG: one.isContainer ? 'Y' : 'N',
      WGT_TITLE: one.title,
      POSITION: String(index + 1),
    })),
  ),
});

const lists = listExamples.map(({ id }) => ({ id, title: `LBL_${id.replace(/_APP$/, '')}` }));

export const standardWorkspaces = [
  orders,
  workspace('CLAIMS_WS', 'TAB', [layout('OPEN_CLAIMS'), layout('CLOSED_CLAIMS')]),
  workspace(
    'REPORTS_WS',
    'L-MENU',
    [layout('SALES'), layout('SALES_BY_MONTH', 'SALES'), layout('PAYMENTS')].map(withPlainName),
  ),
  workspace('WIDGETS_WS', 'STACK', [widgetsLayout('WIDGETS', examples)]),
  workspace('LISTS_WS', 'STACK', [widgetsLayout('LISTS', lists)]),
];
