/*
 * Collects helpers from the list, order, session and text modules into one object and puts it on
 * the shared `zav` namespace. Screens can then call them by a global name without an import. The
 * object adds no logic of its own. Loading this module is what fills `zav.util`, so it has to run
 * before the first such call.
 */
import { setNoDataResponse } from './lists/answers';
import { applyDynamicFilter } from './lists/filterFields';
import { selectOfferingType } from './lists/offeringType';
import { switchWidget } from './lists/switchWidget';
import { getCharge } from './orders/charge';
import {
  getESignText,
  isPaymentDone,
  isPaymentPending,
  isProceedToPayment,
  pendingEBGConfirmation,
} from './orders/orderState';
import { getGlobal, removeGlobal, setGlobal } from './session/sessionValues';
import { isValidAadharNumber, stringToJson, ucFirst } from './values/texts';
import { getNumberOfWeeksInMonth } from './values/weeks';
import { zav } from './zav';

declare global {
  // Merges with the global interface. Taking the type from the object keeps the two in step when a
  // helper is added.
  interface Zav {
    util: typeof util;
  }
}

/** All screens of the marketplace share these helpers. */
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
