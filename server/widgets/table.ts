import type { Orders } from '../orders';
import type { Fields } from '../request';
import { childExamples, examples } from './examples';
import { listExamples } from './lists';
import { orderList } from './orderLists';

/** What the app reads as `response.value` when it asks how to draw a widget. */
export interface WidgetMetadata {
  VIEW_MD: Record<string, unknown>;
  VIEW_ADDL_MD?: object;
  VIEWS_LIST: object[];
  CONTEXT_MENU_LIST: object[];
}

/** The same for a widget that holds others. */
export interface ContainerMetadata {
  MULTI_WIDGET_MD: Record<string, unknown>;
  CHILD_WIDGETS: object[];
}

export interface Widget {
  id: string;
  metadata?: WidgetMetadata | ContainerMetadata;
  /** The records, or how the fields of a request find them. */
  records?: object[] | ((fields: Fields) => object[]);
  /** Goes with the records in `ADDITIONAL_DATA`. */
  additionalData?: object;
}

export const emptyWidget = {
  id: 'SAMPLE_EMPTY_APP',
  metadata: {
    VIEW_MD: {
      VIEW_ID: 'SAMPLE_EMPTY_VIEW',
      SYSTEM_VIEW_ID: 'SAMPLE_EMPTY_VIEW',
      FLD_VIEW_TYPE: 'EMPTY',
      FLD_BUNDLE_KEY: 'fulfilment',
      FLD_TOOLS_LIST: '',
    },
    VIEWS_LIST: [],
    CONTEXT_MENU_LIST: [],
  },
};

export const tabWidget = {
  id: 'SAMPLE_TAB_APP',
  metadata: {
    MULTI_WIDGET_MD: {
      WIDGET_ID: 'SAMPLE_TAB_APP',
      LAYOUT: 'TAB',
      VIEW_ID: 'SAMPLE_TAB_VIEW',
      WIDGET_BUNDLE_KEY: 'fulfilment',
      WGT_DISPLAY_NM: 'LBL_ORDERS_WS',
    },
    CHILD_WIDGETS: [
      {
        WIDGET_ID: 'ORDERS_APP',
        CONTAINER_FLAG: 'N',
        WIDGET_BUNDLE_KEY: 'fulfilment',
        WIDGET_DISPLAY_NM: 'LBL_ORDERS_WS',
        VIEWS_LIST: [],
      },
    ],
  },
};

export const standardWidgets = (orders: Orders): Widget[] => [
  orderList('ORDERS_APP', 'ORDERS_VIEW2', orders),
  orderList('SERVICES_APP', 'SERVICES_VIEW', orders),
  emptyWidget,
  tabWidget,
  ...examples,
  ...listExamples,
  ...childExamples,
  {
    id: 'ORDER_SUM_FULL_APP',
    records: ({ orderNo = '' }) => {
      const order = orders.find(orderNo);
      return order ? [order] : [];
    },
  },
];
