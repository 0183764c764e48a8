/*
 * Supplies the report forms with bundle texts, an error dialog and the settings of a confirmation.
 */
import { showErrorDialog } from '#core/dialogs/dialog';
import type { DialogConfig } from '#core/needs';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';

/** Returns a text of the framework's bundle, which may hold markup. */
export const textOf = (key: string): string => VRB.getFWBundleValue(key);

/**
 * The default title is looked up at each call that gives none.
 */
export function showError(message: string, title = frameworkText('LBL_ERROR')): void {
  showErrorDialog(title, message);
}

/**
 * This only builds the settings; the caller shows the dialog and adds its handler.
 */
export const confirmation = (message: string): DialogConfig => ({
  dialogType: 'WARNING',
  dialogStyle: 'OK_CANCEL',
  title: frameworkText('LBL_CONFIRMATION'),
  message,
});
