import { bundleMarkup } from '#core/texts/bundleText';
import { encode } from '#core/values/encoding';
import { isEmpty } from '#core/values/kinds';
import type { ValidationRecord } from '#forms/checks/formValidity';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import type { FileEntry } from '#forms/uploads/uploadAnswer';
import type { UploadResult } from '#forms/uploads/uploadPanels';
import { FormListener, registerFormListener } from '../../common/forms/formListener';
import { isSuccess } from '../../common/requests/responseCode';
import { showDialogBox, showError } from '../../common/screens/dialogBox';
import { guardButtons } from '../../common/screens/formGuard';
import { zav } from '../../common/zav';
import { orderRefresher } from '../details/refreshOrder';
import '../record/screenStore';
import type { OrderResult } from '../requests/answers';
import { changeOrder } from '../requests/requests';
import { showFailure } from '../requests/showFailure';
import { isIfsc } from './ifsc';
import { closeVerification } from './verificationWindow';

const ids = {
  form: 'EPBG_DETAILS_FORM',
  ifsc: 'EPBG_ISSUING_BANK_IFSC',
  upload: 'UPLOAD_EPBG_BUTTON',
  submit: 'PROCESS_EPBG_BTN',
  cancel: 'CANCEL_EPBG_BTN',
};

/** The form's field for each detail of the guarantee. */
const details = {
  epbg_number: 'EPBG_REF_NUMBER',
  issuer_bank_name: 'EPBG_ISSUING_BANK_NAME',
  issuer_bank_branch: 'EPBG_ISSUING_BANK_BRANCH',
  issuer_bank_IFSC: ids.ifsc,
  issuer_bank_manager_name: 'EPBG_ISSUING_BANK_MANAGER_NAME',
  issuer_bank_manager_email: 'EPBG_ISSUING_BANK_MANAGER_EMAIL',
};

interface Upload {
  FileData: FileEntry[];
}

interface Guarantee {
  contract_number?: string;
  [detail: string]: unknown;
}

function showMissingFile(): void {
  const request = 'Please upload required files by clicking on upload button to proceed.';
  showError(bundleMarkup('fulfilment', 'ERR_FILE_NOT_FOUND') || request);
}

function verifyEPBGSuccessHandler(
  result: OrderResult,
  close = closeVerification,
  refresh = orderRefresher(),
): void {
  if (!isSuccess(result)) {
    showFailure(result, 'Error while processing data.', refresh);
    return;
  }
  const text = result.message || 'Data Submitted successfully.';
  showDialogBox('SUCCESS', 'Success', text, () => {
    close();
    refresh();
  });
}

/** The form for the details and the document of a seller's bank guarantee. */
export class VerificationListener extends FormListener {
  /**
   * The contract for which the form was opened. A form on a page stays when the guarantee is sent, or when the seller
   * turns to that of another contract.
   */
  private contract: typeof zav.epbg = {};

  registerHandlers(): void {
    const { fm } = this;
    // A script that opens the form may still have to name the contract.
    fm.on('initialized', () => {
      this.contract = { ...zav.epbg };
    });
    fm.registerHandler(VFEC.CLICK, ids.upload, this.uploadGuarantee);
    fm.registerHandler(VFEC.CHANGE, ids.ifsc, this.checkBranch);
    fm.registerHandler(VFEC.POST_VALIDATE, this.checkForm);
    fm.registerHandler(VFEC.CLICK, ids.submit, this.submit);
    fm.registerHandler(VFEC.CLICK, ids.cancel, closeVerification);
  }

  uploadGuarantee(): void {
    const { fm } = this;
    fm.model.setValue('INCIDENT_PAGE_CODE', 'EPBG_UPLOAD');
    fm.model.setValue('CONTRACT_NO', this.contract.contractNo);
    fm.uploadFile('state');
  }

  checkBranch(): boolean {
    const { fm } = this;
    const isValid = isIfsc(fm.model.getValue(ids.ifsc));
    const message = bundleMarkup('fulfilment', 'ERR_INVALID_IFSC') || 'Invalid IFSC';
    if (!isValid) fm.markInvalid(ids.ifsc, message);
    return isValid;
  }

  /** The form's own check accepts any text for a branch and clears the mark, so this checks it again. */
  checkForm(form: FormManager, { isDefaultValid }: ValidationRecord): boolean {
    const isBranchValid = isEmpty(form.model.getValue(ids.ifsc)) || this.checkBranch();
    return isBranchValid && isDefaultValid === true;
  }

  submit(): void {
    const { fm } = this;
    if (!fm.isFormValid()) return;
    // A file that is chosen but not uploaded would be left out without notice.
    if (fm.hasWaitingFiles()) {
      showMissingFile();
      return;
    }
    // Nothing is left to upload, so this only tells which files the form has now. The seller may have removed some.
    fm.uploadFile('state', (uploaded: UploadResult) => {
      if (uploaded === 'uploaded') showMissingFile();
      else this.sendDetails(uploaded);
    });
  }

  private sendDetails(uploaded: Upload): void {
    const { fm, contract } = this;
    const { contractNo, qevSellerId } = contract;
    const entries = Object.entries(details).map(([name, id]) => [name, fm.model.getValue(id)]);
    const guarantee = {
      contract_number: contractNo,
      qev_seller_id: qevSellerId,
      ...Object.fromEntries(entries),
    };
    guardButtons(fm, [ids.submit], () => this.verifyEPBGDetails(guarantee, uploaded));
  }

  /**
   * After a refusal, the next attempt needs the contract again. Before the answer arrives, the seller may have closed
   * the form and opened that of another contract.
   */
  async verifyEPBGDetails(guarantee: Guarantee, { FileData }: Upload): Promise<void> {
    const fields = { EPBG_DETAILS: encode(guarantee), FILE_DATA: encode(FileData) };
    const refresh = orderRefresher();
    const result = await changeOrder('VERIFY_EPBG', fields, refresh);
    if (!result) return;
    const isCurrent = zav.epbg.contractNo === guarantee.contract_number;
    if (isSuccess(result)) {
      this.fm.model.setDataChanged(false);
      if (isCurrent) zav.epbg = {};
    }
    verifyEPBGSuccessHandler(result, isCurrent ? closeVerification : () => {}, refresh);
  }
}

registerFormListener(ids.form, VerificationListener, 'varnel.form.epbgVerificationForm');
Object.assign(globalThis, { verifyEPBGSuccessHandler });
