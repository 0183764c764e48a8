import { VRB } from '#core/texts/resourceBundle';
import { isEmpty } from '#core/values/kinds';
import { showDialogBox } from '../../common/screens/dialogBox';

export const pageCode = 'SELLERPROFILE';

/** The result of a check or an update. */
export interface ProfileAnswer {
  REPLY_TYPE?: string;
  responseCode?: string;
  /** The server's markup for the user. A dialog cleans it. */
  message?: string;
  [field: string]: unknown;
}

export const isRefusal = ({ REPLY_TYPE, responseCode }: ProfileAnswer): boolean =>
  /^(failure|error)$/i.test(String(REPLY_TYPE)) ||
  (!isEmpty(responseCode) && String(responseCode).toLowerCase() !== 'success');

export const showRefusal = (text?: string): void =>
  showDialogBox('ERROR', 'Update Faild', text || VRB.getFWBundleValue('SYSERROR'));

export const showSuccess = (text?: string, afterOk?: () => void): void =>
  showDialogBox('SUCCESS', 'Success', text, afterOk);
