import { finishTyping } from '#core/events/finishTyping';
import { ajax } from '#core/server/ajax';
import { outcomeOfRecord } from '#core/server/outcome';
import type { RequestParams } from '#core/server/requestConfig';
import { encode } from '#core/values/encoding';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { actionEnvelope } from '../../common/requests/envelope';
import { ids } from '../ids';
import { type ProfileAnswer, pageCode, showRefusal, showSuccess } from './answers';
import { showVerifiedStartUp } from './registrations';

interface Check {
  action: string;
  pageCode?: string;
  /** The form's field for each field of the request. */
  fields: Record<string, string>;
  /** A text that replaces the server's message. */
  refusalText?: string;
  successText?: string;
  /** Runs when the seller has closed the dialog of a success. */
  afterSuccess?(form: FormManager, answer: ProfileAnswer): void;
}

const checksByButton: Record<string, Check> = {
  [ids.verifyAadhaar]: {
    action: 'VERIFY_PAN',
    pageCode: 'GET_AADHAR_DETAILS',
    fields: { AADHAAR_NUMBER: 'AADHAAR_NUMBER', COMAPANY_NAME: 'AADHAAR_PHONE_NUM' },
    refusalText: 'Aadhar verified  Faild',
    successText: 'Aadhar verified successfully',
  },
  [ids.verifyStartUp]: {
    action: 'VERIFY_STARTUP_INDIA',
    fields: { DIPP_NO: 'DIPP_TXT', START_UP_MOBILE_NO: 'DIPP_MUB_NO' },
    afterSuccess: showVerifiedStartUp,
  },
  [ids.verifyTaxReturn]: {
    action: 'VERIFY_TAX_INFO',
    fields: {
      ITR_TYPE: 'ASMT_ITR_TYPE',
      ASSESSMENT_YEAR: 'ASMT_YEAR_FLD',
      ACKNOWLEDGEMENT_NUMBER: 'ASMT_NUM_ITER',
      PAN: 'COMPANY_PAN_FLD',
    },
  },
  [ids.verifyCompany]: { action: 'VERIFY_MCA_CIN', fields: { CIN: 'CIN_TXT_FLD' } },
  [ids.verifyMemorandum]: { action: 'VERIFY_MSME', fields: { UAM_TXT_FLD: 'UAM_TXT_FLD' } },
};

const numbersFor = (form: FormManager, { fields }: Check): RequestParams =>
  Object.fromEntries(Object.entries(fields).map(([name, id]) => [name, form.model.getValue(id)]));

function runCheck(form: FormManager, check: Check, complete: () => void): void {
  const numbers = numbersFor(form, check);
  ajax({
    params: actionEnvelope(check.action, check.pageCode ?? pageCode, numbers),
    // A check changes nothing, so after a lost answer the seller can simply repeat it.
    mustHave: 'content',
    success(given) {
      // The seller would take the answer for one about the numbers that stand there now, even while they type one.
      finishTyping();
      if (encode(numbersFor(form, check)) !== encode(numbers)) return;
      const answer = given as ProfileAnswer;
      const afterOk = form.whileAlive(() => check.afterSuccess?.(form, answer));
      if (outcomeOfRecord(answer) === 'done') {
        showSuccess(check.successText ?? answer.message, afterOk);
      } else showRefusal(check.refusalText ?? answer.message);
    },
    complete,
  });
}

/** Makes each "Verify" button send its numbers to the server for a check. */
export function registerChecks(form: FormManager): void {
  for (const [buttonId, check] of Object.entries(checksByButton)) {
    let isRunning = false;
    form.registerHandler(VFEC.CLICK, buttonId, () => {
      // A second tap would only open a second dialog.
      if (isRunning) return;
      isRunning = true;
      runCheck(form, check, () => {
        isRunning = false;
      });
    });
  }
}
