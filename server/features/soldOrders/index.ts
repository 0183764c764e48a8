import { serverScript } from '../../builders/scripts';
import type { Feature } from '../../core/feature';
import { soldOrdersWorkspace, soldOrderWidgets } from './screens';
import texts from './texts.json';

/** Serves the seller's orders to the web pages, which can't draw the template of the phone's list. */
export const soldOrders: Feature = {
  workspaces: [soldOrdersWorkspace],
  widgets: ({ workspaces }) =>
    workspaces.includes(soldOrdersWorkspace.WORKSPACE_ID) ? soldOrderWidgets : [],
  texts,
  modules: {
    ...serverScript('soldOrders', 'SOLD_ORDER'),
    ...serverScript('soldOrders', 'WSPACE_SOLD_ORDERS_WS'),
  },
  dependencies: { SOLD_ORDER: ['MARKET_PAGES'], WSPACE_SOLD_ORDERS_WS: ['SOLD_ORDER'] },
};
