/*
 * Shows or hides the profile fields that depend on two answers, one about Udyog Aadhaar and one
 * about being a start-up. The handlers from registerRegistrations follow the seller's changes,
 * whereas showRegistrations sets the visibility from the values already in the model. For a
 * start-up, the change button opens the entry panel, and showVerifiedStartUp closes it after
 * copying the checked numbers into the static fields.
 */
import { stringToBoolean } from '#core/values/flags';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { ids } from '../ids';
import type { ProfileAnswer } from './answers';

const udyogAadhaarFields = ['UDYOG_AAD_MUB', 'OWNERSHIP_TYPE'];
const verifiedStartUp = ['DIPP_TXT_STATIC', 'DIPP_MUB_NO_STATIC', ids.changeStartUp];

const showUdyogAadhaar = (form: FormManager, isRegistered: boolean): void =>
  form.setVisibleFields([...udyogAadhaarFields, 'PANEL_ITEM444'], isRegistered);

function changeUdyogAadhaar(form: FormManager): void {
  const isRegistered = form.model.getValue(ids.hasUdyogAadhaar) === true;
  // Values entered earlier would otherwise stay in the model behind the hidden fields.
  if (!isRegistered) form.clearValues(udyogAadhaarFields);
  showUdyogAadhaar(form, isRegistered);
}

function showStartUp(form: FormManager): void {
  // A "yes" leaves the entry panel as it is, while a "no" hides it together with the verified
  // numbers.
  if (form.model.getValue(ids.isStartUp)) form.setVisibleFields(verifiedStartUp, true);
  else form.setVisibleFields([...verifiedStartUp, ids.startUpEntry], false);
}

function changeStartUp(form: FormManager): void {
  if (!form.model.getValue(ids.isStartUp)) form.clearValues(['DIPP_TXT', 'DIPP_MUB_NO'], true);
  showStartUp(form);
}

/**
 * Shows the fields of a registration only if the firm has it. The server may write its answer as a
 * text. Only a change by the seller clears the fields.
 */
export function showRegistrations(form: FormManager): void {
  showUdyogAadhaar(form, stringToBoolean(form.model.getValue(ids.hasUdyogAadhaar)));
  showStartUp(form);
}

/**
 * Runs after a successful check, once the seller has closed its dialog.
 */
export function showVerifiedStartUp(form: FormManager, answer: ProfileAnswer): void {
  form.model.setValue('DIPP_TXT_STATIC', answer.dippNumber);
  form.model.setValue('DIPP_MUB_NO_STATIC', answer.dippMobileNumber);
  form.setVisibleFields([ids.startUpEntry], false);
}

export function registerRegistrations(form: FormManager): void {
  form.registerHandler(VFEC.CHANGE, ids.hasUdyogAadhaar, () => changeUdyogAadhaar(form));
  form.registerHandler(VFEC.CHANGE, ids.isStartUp, () => changeStartUp(form));
  form.registerHandler(VFEC.CLICK, ids.changeStartUp, () =>
    form.setVisibleFields([ids.startUpEntry], true),
  );
}
