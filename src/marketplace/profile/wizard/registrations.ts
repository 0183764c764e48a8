import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { ids } from '../ids';
import type { ProfileAnswer } from './answers';

const udyogAadhaarFields = ['UDYOG_AAD_MUB', 'OWNERSHIP_TYPE'];
const verifiedStartUp = ['DIPP_TXT_STATIC', 'DIPP_MUB_NO_STATIC', ids.changeStartUp];

function followUdyogAadhaar(form: FormManager): void {
  const isRegistered = form.model.getValue(ids.hasUdyogAadhaar) === true;
  if (!isRegistered) form.clearValues(udyogAadhaarFields);
  form.setVisibleFields([...udyogAadhaarFields, 'PANEL_ITEM444'], isRegistered);
}

function followStartUp(form: FormManager): void {
  if (form.model.getValue(ids.isStartUp)) {
    form.setVisibleFields(verifiedStartUp, true);
    return;
  }
  form.clearValues(['DIPP_TXT', 'DIPP_MUB_NO'], true);
  form.setVisibleFields([...verifiedStartUp, ids.startUpEntry], false);
}

/** Shows the fields of a registration only if the seller has answered that the firm has it. */
export function followRegistrations(form: FormManager): void {
  followUdyogAadhaar(form);
  followStartUp(form);
}

export function showVerifiedStartUp(form: FormManager, answer: ProfileAnswer): void {
  form.model.setValue('DIPP_TXT_STATIC', answer.dippNumber);
  form.model.setValue('DIPP_MUB_NO_STATIC', answer.dippMobileNumber);
  form.setVisibleFields([ids.startUpEntry], false);
}

export function registerRegistrations(form: FormManager): void {
  form.registerHandler(VFEC.CHANGE, ids.hasUdyogAadhaar, () => followUdyogAadhaar(form));
  form.registerHandler(VFEC.CHANGE, ids.isStartUp, () => followStartUp(form));
  form.registerHandler(VFEC.CLICK, ids.changeStartUp, () =>
    form.setVisibleFields([ids.startUpEntry], true),
  );
}
