/*
 * Gathers the widgets, forms, workspaces and script of the seller's order screens into one
 * feature. Widgets and workspaces are functions because some of them depend on the user, while the
 * forms are the same for everyone.
 */
import { serverScript } from '../../builders/scripts';
import type { Feature } from '../../core/feature';
import { deliveryContainers, deliveryForms } from './deliveryForms';
import { guaranteeForm, guaranteeFormWidget } from './guaranteeForm';
import { guaranteeLists, guaranteeWorkspace } from './guaranteePayments';
import { invoiceWidgets, invoiceWorkspace } from './invoice';
import { invoiceForms } from './invoiceForm';
import { newOrders } from './newOrders';
import { samplesWorkspace, sampleWidgets, searchForm } from './samples';
import { summaryWidgets, summaryWorkspace } from './summary';
import texts from './texts.json';

/** Serves the seller's screens for the steps of an order after its acceptance. */
export const orderScreens: Feature = {
  // The invoice workspace picks widgets by id from the map it is given, so a widget it names must
  // also be in the list that widgets returns.
  workspaces: (user, widgets) => [
    summaryWorkspace(user, widgets),
    invoiceWorkspace(widgets),
    guaranteeWorkspace,
    samplesWorkspace(widgets),
  ],
  // The guarantee's form is used twice: inside its widget here, and by itself in the forms below.
  widgets: (user) => [
    ...summaryWidgets(user),
    ...invoiceWidgets(user),
    ...guaranteeLists,
    guaranteeFormWidget,
    newOrders(user),
    ...sampleWidgets,
  ],
  forms: [...invoiceForms, ...deliveryForms, guaranteeForm, searchForm],
  formContainers: deliveryContainers,
  modules: serverScript('orderScreens', 'WSPACE_ORDER_SAMPLES_WS'),
  // The screens of orders bring their code with their own workspaces.
  dependencies: {
    WSPACE_ORDER_SAMPLES_WS: [
      'ZAV_SEARCH_BAR',
      'WSPACE_ORDERS_WS',
      'WSPACE_ORDER_SUMMARY',
      'WSPACE_ZAV_ORDER_SUMMARY',
    ],
  },
  details: { globals: { EBG_ENABLED: 'Y' } },
  texts,
};
