/*
 * Joins the parts of the orders feature into one object: screens, texts, scripts, actions and
 * pages. The action maps are spread into a single record, so their keys must differ, or a later
 * map silently replaces an entry of an earlier one. The addresses in the globals and the paths in
 * the routes share the prefixes /esign and /fulfilment, so a change to one needs the same change
 * to the other.
 */
import { serverScript } from '../../builders/scripts';
import type { Feature } from '../../core/feature';
import { hasRole } from '../../core/sessions/roles';
import { baseMetadata } from '../../core/sync/baseMetadata';
import { syncEntry } from '../../core/sync/metadataSync';
import { marks } from '../../core/transport/marks';
import { acceptance } from './actions/acceptance';
import { chargeGuarantee } from './actions/chargeGuarantee';
import { contractGuarantees } from './actions/contractGuarantees';
import { invoices } from './actions/invoices';
import { oneTimeCode } from './actions/oneTimeCode';
import { serviceStart } from './actions/serviceStart';
import { partyOrders, partyOrdersWorkspace } from './partyOrders';
import { paymentPage, paymentResult } from './payment';
import { orderLists, ordersWorkspace } from './screens';
import { signingPage, signingResult } from './signing';
import texts from './texts.json';

/** Serves the seller's orders, and the pages for paying and signing them. */
export const orders: Feature = {
  // A user without the seller role gets the workspace for the other parties.
  workspaces: (user, widgets) => [
    hasRole(user, 'seller') ? ordersWorkspace(widgets) : partyOrdersWorkspace,
  ],
  // Unlike the workspace, partyOrders does not depend on the role: it is added to whatever lists
  // orderLists returns for the user.
  widgets: (user) => [...orderLists(user), partyOrders],
  texts,
  modules: serverScript('orders', 'PARTY_ORDERS'),
  dependencies: { WSPACE_ORDERS_WS: ['PARTY_ORDERS'] },
  details: {
    globals: {
      ACCNT_VALIDATION_ENABLED: 'Y',
      ESIGN_CONTRACT_ENABLED: 'Y',
      ESIGN_END_POINT_URL: `${marks.url}/esign`,
      YVO_CONTRACT_DOMAIN: `${marks.url}/fulfilment`,
    },
  },
  actions: {
    ...acceptance,
    ...oneTimeCode,
    ...chargeGuarantee,
    ...invoices,
    ...contractGuarantees,
    ...serviceStart,
  },
  routes: {
    '/esign': signingPage,
    '/esign/result': signingResult,
    '/fulfilment/paymentPage.jsp': paymentPage,
    '/fulfilment/paymentResult': paymentResult,
  },
  // If the device has the base metadata, the app can add the list on demand without a network.
  syncEntries: ({ widgets }, isFirstSync) =>
    isFirstSync
      ? [syncEntry('DYNAMIC_WIDGET_MD', baseMetadata(widgets.get('ORDERS_APP')), 'ORDERS_APP')]
      : [],
};
