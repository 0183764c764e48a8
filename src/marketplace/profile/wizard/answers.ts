import { VRB } from '#core/texts/resourceBundle';
import { showDialogBox } from '../../common/screens/dialogBox';

export const pageCode = 'SELLERPROFILE';

/** The result of a check or an update. */
export interface ProfileAnswer {
  /** The server's markup for the user. A dialog cleans it. */
  message?: string;
  [field: string]: unknown;
}

export const showRefusal = (text?: string): void =>
  showDialogBox('ERROR', 'Update Faild', text || VRB.getFWBundleValue('SYSERROR'));

export const showSuccess = (text?: string, afterOk?: () => void): void =>
  showDialogBox('SUCCESS', 'Success', text, afterOk);
