import { showDialog } from '#core/dialogs/dialog';
import { LOGGER } from '#core/log/logger';
import { VRB } from '#core/texts/resourceBundle';

export const missingStepText = 'This step is not available in the app yet.';

/** Tells the user that the app does not have an operation yet. The log has the name under which it was asked for. */
export function missingStep(name: string): void {
  LOGGER.error(`${name} is missing.`);
  showDialog({
    dialogType: 'MESSAGE',
    title: VRB.getFWBundleValue('LBL_MESSAGE') || 'Message',
    message: missingStepText,
  });
}
