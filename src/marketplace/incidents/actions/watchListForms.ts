import { isEmpty } from '#core/values/kinds';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { openIncidentForm } from '../forms/incidentForms';
import { registerForm } from '../forms/registerForm';
import {
  type BuyerEntry,
  buyerEntryValues,
  type SellerEntry,
  sanctionBoxes,
  sellerEntryValues,
} from './watchListEntry';

declare global {
  var takeActionForm: typeof changeSellerEntry;
  var changeBuyerStatus: typeof changeBuyerEntry;
}

// The values are in the model before the form is drawn, so a definition that arrives late loses none of them.

export const changeSellerEntry = (entry: SellerEntry) =>
  openIncidentForm('TAKE_ACTION_FORM', sellerEntryValues(entry));

export const changeBuyerEntry = (entry: BuyerEntry) =>
  openIncidentForm('ACTION_AGAINST_BUYER_FORM', buyerEntryValues(entry));

/** The user has to enter the reason for the removal. */
export const revokeBuyerEntry = (entry: BuyerEntry) =>
  openIncidentForm('ACTION_AGAINST_BUYER_FORM', { ...buyerEntryValues(entry), STATUS: 'Revoked' });

const isUnusual = ({ model }: FormManager): boolean => model.getValue('REASON') === 'other';

/** Shows the reason only for a sanction, and the text only for the reason "other". */
function showReason(form: FormManager): void {
  const hasSanction = sanctionBoxes.some((box) => !isEmpty(form.model.getValue(box)));
  form.setVisibleFields(['REASON'], hasSanction);
  form.setVisibleFields(['OTHER_REASON'], hasSanction && isUnusual(form));
}

/** Only one sanction can be in force. */
function chooseSanction(form: FormManager, chosen: string): void {
  if (!isEmpty(form.model.getValue(chosen))) {
    for (const box of sanctionBoxes) if (box !== chosen) form.model.setValue(box, '');
  }
  showReason(form);
}

registerForm('TAKE_ACTION_FORM', {
  start(form) {
    form.registerHandler(VFEC.POST_FORM_RENDERER, () => showReason(form));
    form.registerHandler(VFEC.CHANGE, 'REASON', () => showReason(form));
    for (const box of sanctionBoxes) {
      form.registerHandler(VFEC.CHANGE, box, () => chooseSanction(form, box));
    }
  },
  // The text of an earlier reason stays in its hidden field.
  complete: (form) => ({
    OTHER_REASON: (isUnusual(form) && form.model.getValue('OTHER_REASON')) || '',
  }),
});
registerForm('ACTION_AGAINST_BUYER_FORM');
Object.assign(globalThis, {
  takeActionForm: changeSellerEntry,
  changeBuyerStatus: changeBuyerEntry,
});
