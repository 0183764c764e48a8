import type { Feature } from '../../core/feature';
import { hasRole } from '../../core/sessions/roles';
import { standIn } from '../dashboard/wayBack';
import { invoiceWidgets, invoiceWorkspace } from './invoice';
import { invoiceForms } from './invoiceForm';
import { summaryWidgets, summaryWorkspace } from './summary';
import texts from './texts.json';

/** Serves the screens on which a seller carries an order on after its acceptance. */
export const orderScreens: Feature = {
  workspaces: (user, widgets) => [
    hasRole(user, 'seller') ? summaryWorkspace(widgets) : standIn('ORDER_SUMMARY'),
    invoiceWorkspace(widgets),
  ],
  widgets: (user) => [...summaryWidgets(user), ...invoiceWidgets(user)],
  forms: invoiceForms,
  texts,
};
