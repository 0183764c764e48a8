import { showDialog } from '#core/dialogs/dialog';
import { LOGGER } from '#core/log/logger';
import { VRB } from '#core/texts/resourceBundle';

export const missingStepText = 'This step is not available in the app yet.';

/**
 * Reports an operation that this app does not have yet, by the name under which it was asked for.
 * After a tap the user sees a message too.
 */
export function missingStep(name: string, isAfterTap = false): void {
  LOGGER.error(`${name} is missing.`);
  if (!isAfterTap) return;
  showDialog({
    dialogType: 'MESSAGE',
    title: VRB.getFWBundleValue('LBL_MESSAGE') || 'Message',
    message: missingStepText,
  });
}
