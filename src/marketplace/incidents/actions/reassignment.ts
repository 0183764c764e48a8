import { vq } from '#core/root';
import { openIncidentForm } from '../forms/incidentForms';
import { registerForm } from '../forms/registerForm';

const VERSION = '3.0';

/** Opens the form in which an administrator moves the incident to another category. */
export function reassign(incidentId: string) {
  const { ORDER_NO, PRODUCT_CATEGORY_ID, PRODUCT_CATEGORY_NAME } = vq.zav.SELECTED_INCIDENT ?? {};
  return openIncidentForm('CATEGORY_FORM', {
    INCIDENT_ID: incidentId,
    ORDER_NUMBER: ORDER_NO,
    VERSION,
    PROD_CATEGORY_ID: PRODUCT_CATEGORY_ID,
    PROD_DISPLAY_NAME: PRODUCT_CATEGORY_NAME,
  });
}

/** A category is shown with those above it, as in "Furniture->Desks->Office". */
export const secondLevel = (path: unknown): string => String(path ?? '').split('->')[1] ?? '';

registerForm('CATEGORY_FORM', {
  name: 'categoryChange',
  start(form) {
    // The categories to choose from depend on the order.
    form.extraParams = { ORDER_NUMBER: form.model.getValue('ORDER_NUMBER'), VERSION };
  },
  complete(form) {
    const chosen = form.model.getValue('PRODUCT_CATEGORY_NEW');
    const path = form.getDropDownDisplayValue('PRODUCT_CATEGORY_NEW', chosen);
    return { PRODUCT_CATEGORY_NAME: secondLevel(path) };
  },
});
