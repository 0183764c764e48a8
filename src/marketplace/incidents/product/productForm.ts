/*
 * Runs the form in which a user reports a fault in a product. Once the form is drawn, its parts
 * are matched to the values it holds, and change handlers then keep them in step. On completion
 * the loaded product, its sellers, the form's values and the specification rows are combined into
 * one report. A separate global handler sends the forms that server scripts supply.
 */
import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import { isShown } from '#forms/checks/formWalk';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { inRow } from '#forms/rows/fieldAddress';
import { isSwitchedOn } from '#forms/values/options/switches';
import { showError } from '../../common/screens/dialogBox';
import { reloadFor, showOutcome } from '../forms/outcomes';
import { registerForm } from '../forms/registerForm';
import { changeIncident } from '../requests/askIncident';
import {
  addRow,
  offerValues,
  removeRow,
  showPrice,
  showValue,
  specificationFaults,
} from './choices';
import { followProduct } from './currentProduct';
import { reasonSections, viewFor } from './reasons';
import { reportOn } from './report';

declare global {
  var productIncidentHandler: (form: FormManager) => void;
}

/** Shows the parts of the form that belong to its reason. */
function followReason(form: FormManager): void {
  const { shown, hidden, toggles } = viewFor(form.model.getValue('REASON'));
  for (const { id, isOn } of toggles) form.model.setValue(id, isOn, true);
  form.setVisibleFields(shown, true);
  // Hiding comes last, so a field in both lists would end up hidden.
  form.setVisibleFields(hidden, false);
}

/** A link only tells where the other price was found. */
function followOtherPrice(form: FormManager): void {
  const hasPrice = !isEmpty(form.model.getValue('PRICE_SOURCE'));
  form.setEnabledFields(['LINK_SOURCE'], hasPrice);
  // Disabling alone would leave the old link in the form's values.
  if (!hasPrice) form.clearValues(['LINK_SOURCE']);
}

/**
 * Unlike the link, both values are kept when the name is emptied; they are only disabled.
 */
function followDetail(form: FormManager): void {
  const hasName = !isEmpty(form.model.getValue('PRODUCT_NAME'));
  form.setEnabledFields(['PRODUCT_VALUE', 'PRODUCT_CORRECT_VALUE'], hasName);
}

/** The seller whom the user has chosen for another reason stays in the hidden field, but isn't reported. */
function reportedValues(form: FormManager): ModelData {
  // The seller is blanked in a copy, so the form keeps the choice and can show it again if the
  // reason changes back. A form without this field also reports an empty seller.
  const seller = form.findField('SELLER_NAME');
  const values = form.getModelData();
  return seller && isShown(seller) ? values : { ...values, SELLER_NAME: '' };
}

/**
 * Change handlers only react to later edits, so the values that the form starts with are applied
 * here once.
 */
function showForm(form: FormManager): void {
  followReason(form);
  followOtherPrice(form);
  followDetail(form);
  followProduct(form);
}

registerForm('INCIDENT_PROD_FORM', {
  name: 'incidentProduct',
  start(form) {
    form.registerHandler(VFEC.POST_FORM_RENDERER, showForm);
    form.registerHandler(VFEC.CHANGE, 'REASON', followReason);
    for (const [toggleId, sectionId] of Object.entries(reasonSections)) {
      // Uses the value that comes with the event, so each toggle shows or hides just its own
      // section.
      form.registerHandler(VFEC.CHANGE, toggleId, (_form, _event, _id, value) =>
        form.setVisibleFields([sectionId], isSwitchedOn(value)),
      );
    }
    form.registerHandler(VFEC.CHANGE, 'SELLER_NAME', showPrice);
    form.registerHandler(VFEC.CHANGE, 'PRICE_SOURCE', followOtherPrice);
    form.registerHandler(VFEC.CHANGE, 'PRODUCT_NAME', followDetail);
    // A new type refills the names of its row and then the value, whereas a new name only updates
    // the value.
    form.registerHandler(VFEC.CHANGE, 'SPEC_TYPES', inRow(offerValues));
    form.registerHandler(VFEC.CHANGE, 'SPEC_NAME', inRow(showValue));
    form.registerHandler(VFEC.CLICK, 'ADD_BTN', addRow);
    form.registerHandler(VFEC.CLICK, 'DELETE', inRow(removeRow));
  },
  complete(form) {
    const { incidentProductDet: product, productSellers = [] } = vq.zav;
    // The product is cleared when a load begins, so it is absent during a load and after a failed
    // one. The user then gets a message and no report is returned.
    if (product) {
      return reportOn(product, productSellers, reportedValues(form), specificationFaults(form));
    }
    showError('No product is chosen.');
    return undefined;
  },
});

/** Server scripts also report a product with forms of their own. */
async function sendReport(form: FormManager): Promise<void> {
  const reload = () => reloadFor('report', form);
  const answer = await changeIncident('PRODUCT_INCIDENT', form.getModelData(), reload);
  // Without an answer no outcome is shown here.
  if (answer) showOutcome('report', answer, form);
}

globalThis.productIncidentHandler = (form) => void sendReport(form);
