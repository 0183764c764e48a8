import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';

/** Shows a text of the framework's bundle. What follows happens when the user has read it. */
export function showMessage(titleKey: string, messageKey: string, then?: () => void): void {
  const dialog = new vq.Dialog({
    dialogType: 'USERDEFINED',
    dialogStyle: 'OK',
    title: frameworkText(titleKey),
    message: VRB.getFWBundleValue(messageKey),
    okHandler() {
      dialog.close();
      then?.();
    },
  });
  dialog.show();
}

/** The message is markup. */
export const showProblem = (message: string, titleKey = 'LBL_ERROR', dialogType = 'ERROR'): void =>
  new vq.Dialog({ dialogType, title: frameworkText(titleKey), message }).show();

export const showEmptyName = (): void =>
  showProblem(VRB.getFWBundleValue('ERR_WORKSPACE_DISP_NAME_EMPTY'));
