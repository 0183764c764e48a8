import { serverScript } from '../../builders/scripts';
import type { Feature } from '../../core/feature';
import { sendEnquiry } from './enquiries';
import { savePrices } from './prices';
import { rateSupplier } from './ratings';
import { suppliersWorkspace, supplierWidgets } from './screens';
import texts from './texts.json';

/** Serves the suppliers of the market to the web pages, the only binding that can show them. */
export const suppliers: Feature = {
  workspaces: (_, widgets) => [suppliersWorkspace(widgets)],
  widgets: ({ workspaces }) => (workspaces.includes('SUPPLIERS_WS') ? supplierWidgets : []),
  texts,
  modules: serverScript('suppliers', 'WSPACE_SUPPLIERS_WS'),
  dependencies: { WSPACE_SUPPLIERS_WS: ['MARKET_PAGES', 'MESSAGES'] },
  actions: {
    'SEND_ENQUIRY / SUPPLIERS': sendEnquiry,
    'SAVE_PRICES / SUPPLIERS': savePrices,
    'RATE_SUPPLIER / SUPPLIERS': rateSupplier,
  },
};
