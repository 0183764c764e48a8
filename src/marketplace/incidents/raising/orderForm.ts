/*
 * Registers the form for an incident on an order. When the order number changes, the shared
 * look-up first clears the fields of the earlier order, then asks the server and hands the answer
 * to showOrder. That fills the fields, the shipments and the panel for both parties, and fixes the
 * accused party for buyers and sellers. On submission, the form may first ask about a shipment
 * that was lost when the order changed.
 */
import { bundleMarkup } from '#core/texts/bundleText';
import { isArray } from '#core/values/kinds';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { emptyPanel, fillPanel } from '../../common/forms/fillPanel';
import { isSuccess } from '../../common/requests/responseCode';
import { showDialogBox } from '../../common/screens/dialogBox';
import { userDetails } from '../../common/session/userDetails';
import { registerForm } from '../forms/registerForm';
import type { IncidentResult } from '../requests/askIncident';
import { incidentValues, type OrderDetails } from './orderDetails';
import { followSubject, settleSubject, subjectFields } from './subjectLookUp';

declare global {
  // It has to be var, because let and const would not become members of globalThis.
  var updateOrderDetails: typeof showOrder;
}

const ids = {
  order: 'ORDER_NO',
  parties: 'SELLER_PNL',
  shipment: 'SHIPMENT_NO',
  accused: 'RAISED_AGNST',
};

/** The forms whose user has chosen a shipment that went with an earlier order, and may not know that. */
const lostShipments = new WeakSet<FormManager>();

/** Each party can only accuse the other one. */
const accusedBy: Record<string, string> = { buyer: 'SELLER', seller: 'BUYER' };

function fillFields(form: FormManager, order?: OrderDetails): void {
  for (const [id, value] of incidentValues(order)) form.model.setValue(id, value);
  const shipments = isArray(order?.shipmentNo) ? order.shipmentNo : [];
  // This must run before the next line clears the shipment. A later call for the new order finds
  // the field empty, but the form stays in the set.
  if (form.model.getValue(ids.shipment)) lostShipments.add(form);
  form.clearValues([ids.shipment]);
  form.updateComboRawStore(ids.shipment, shipments, shipments);
}

function clearOrder(form: FormManager): void {
  fillFields(form);
  emptyPanel(form, ids.parties);
}

/** The reasons against a seller differ from those against a buyer. */
function showReasons(form: FormManager): void {
  // For SELLER, REASON_SELLER shows while REASON_BUYER is cleared and hidden, so no reason against
  // the other party stays behind. With nobody accused, both are cleared and hidden.
  const accused = form.model.getValue(ids.accused);
  for (const party of ['SELLER', 'BUYER']) {
    const reasons = [`REASON_${party}`];
    if (party !== accused) form.clearValues(reasons);
    form.setVisibleFields(reasons, party === accused);
  }
}

/**
 * The look-up calls this too, after each validation of a number already found to be unknown.
 */
function markUnknown(form: FormManager): void {
  form.markInvalid(ids.order, bundleMarkup('fulfilment', 'NEW_INCIDENT_INVALID_ORDER_NO'));
}

/** Fills the form with the data of its order. */
function showOrder(form: FormManager, order: OrderDetails, outcome: IncidentResult): void {
  if (outcome.responseCode === 'FAILURE') {
    clearOrder(form);
    markUnknown(form);
  }
  // An outcome that is neither a FAILURE nor a success changes nothing here.
  if (!isSuccess(outcome)) return;
  fillFields(form, order);
  void fillPanel(form, ids.parties, 'incident_form_details.vqtpl', order);
  // A buyer gets SELLER here and can't change it. User types other than buyer and seller have no
  // entry, so they keep their own choice and the change handler switches the reasons.
  const accused = accusedBy[userDetails.getUserType().toLowerCase()];
  if (!accused) return;
  form.model.setValue(ids.accused, accused);
  form.setEnabledFields([ids.accused], false);
  showReasons(form);
}

/** Returns whether the user first has to read that the shipment is gone, and can choose another one. */
function asksForShipment(form: FormManager): boolean {
  // An order without shipments gives a count of 0, so the user is never asked for something that
  // can't be chosen.
  const isMissing = !form.model.getValue(ids.shipment) && form.getComboStoreCount(ids.shipment);
  if (!isMissing || !lostShipments.has(form)) return false;
  const message = 'The order has changed. Choose its shipment, or submit without one.';
  const goOn = form.whileAlive(() => {
    // Removing the form from the set makes the question appear once: the next submission goes
    // through even if the shipment is still empty.
    lostShipments.delete(form);
    form.setFocus(ids.shipment);
  });
  showDialogBox('USERDEFINED', 'Warning', message, goOn);
  return true;
}

registerForm('NEW_INCIDENT_FORM', {
  start(form) {
    form.registerHandler(VFEC.CHANGE, ids.accused, () => showReasons(form));
    followSubject(form, {
      itemId: ids.order,
      action: 'GET_ORDER_DETAILS',
      clear: clearOrder,
      show: (_, answer) => showOrder(form, answer.ORDER_DETAILS as OrderDetails, answer),
      markUnknown,
    });
  },
  settle: settleSubject,
  // While the question is open there are no fields to hand over, only undefined.
  complete: (form) => (asksForShipment(form) ? undefined : subjectFields(form)),
});
globalThis.updateOrderDetails = showOrder;
