import { VRB } from '#core/texts/resourceBundle';
import { isEmpty } from '#core/values/kinds';
import { htmlEncode } from '#core/values/texts';
import { showDialogBox } from '../../common/screens/dialogBox';

export const pageCode = 'SELLERPROFILE';

/** The result of a check or an update. */
export interface ProfileAnswer {
  REPLY_TYPE?: string;
  responseCode?: string;
  /** Plain text, not markup. */
  message?: string;
  [field: string]: unknown;
}

export const isRefusal = ({ REPLY_TYPE, responseCode }: ProfileAnswer): boolean =>
  /^(failure|error)$/i.test(String(REPLY_TYPE)) ||
  (!isEmpty(responseCode) && String(responseCode).toLowerCase() !== 'success');

export const showRefusal = (text?: string): void =>
  showDialogBox(
    'ERROR',
    'Update Faild',
    text ? htmlEncode(text) : VRB.getFWBundleValue('SYSERROR'),
  );

export const showSuccess = (text?: string, afterOk?: () => void): void =>
  showDialogBox('SUCCESS', 'Success', htmlEncode(text ?? ''), afterOk);
