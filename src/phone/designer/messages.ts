import { showDialog } from '#core/dialogs/dialog';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';

/**
 * Shows a text of the framework's bundle. The next step runs once the user has read it, so that
 * message has no cross to avoid the step.
 */
export function showMessage(titleKey: string, messageKey: string, then?: () => void): void {
  const config = {
    dialogType: 'USERDEFINED',
    dialogStyle: 'OK',
    title: frameworkText(titleKey),
    message: VRB.getFWBundleValue(messageKey),
    closeInd: !then,
  };
  showDialog(config, then);
}

/** The message is markup. */
export function showProblem(message: string, titleKey = 'LBL_ERROR', dialogType = 'ERROR'): void {
  showDialog({ dialogType, title: frameworkText(titleKey), message });
}

export const showEmptyName = (): void =>
  showProblem(VRB.getFWBundleValue('ERR_WORKSPACE_DISP_NAME_EMPTY'));
