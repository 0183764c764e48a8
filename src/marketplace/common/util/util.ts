/*
 * Builds the helper object for the global `zav.util` from the modules beside it, with the session
 * values taken from their own folder. The work is a single assignment at import, so a screen that
 * uses the global name needs this module loaded before.
 */
import { getGlobal, removeGlobal, setGlobal } from '../session/sessionValues';
import { zav } from '../zav';
import { setNoDataResponse } from './answers';
import { getCharge } from './charge';
import { applyDynamicFilter } from './filterFields';
import { selectOfferingType } from './offeringType';
import {
  getESignText,
  isPaymentDone,
  isPaymentPending,
  isProceedToPayment,
  pendingEBGConfirmation,
} from './orderState';
import { switchWidget } from './switchWidget';
import { isValidAadharNumber, stringToJson, ucFirst } from './texts';
import { getNumberOfWeeksInMonth } from './weeks';

declare global {
  // The declared type is derived from the object below, so a new helper needs no second entry
  // here.
  interface Zav {
    util: typeof util;
  }
}

/** What all screens of the marketplace share. */
export const util = {
  applyDynamicFilter,
  getCharge,
  getESignText,
  getGlobal,
  getNumberOfWeeksInMonth,
  isPaymentDone,
  isPaymentPending,
  isProceedToPayment,
  isValidAadharNumber,
  pendingEBGConfirmation,
  removeGlobal,
  selectOfferingType,
  setGlobal,
  setNoDataResponse,
  stringToJson,
  switchWidget,
  ucFirst,
};

zav.util = util;
