import type { DialogConfig } from '#core/needs';
import { vq } from '#core/root';
import type { DialogSettings } from '../../windows/dialog/dialog';

declare global {
  var launchPopUp: typeof launch;
}

/** Shows a dialog or a window, whose buttons only close it. */
export function showDialog(settings: DialogSettings): void {
  const Shown = settings.dialogType === 'WINDOW' ? vq.Window : vq.Dialog;
  new Shown(settings as DialogConfig).show();
}

/** The screens' scripts pass the settings as single arguments. */
function launch(
  dialogType: string,
  dialogId: string,
  cssClass: string,
  dialogFitTOthePage: boolean,
  title: string,
  message: string,
  dialogWidth: string,
  dialogHeight: string,
  transition: string,
): void {
  const size = { dialogFitTOthePage, dialogWidth, dialogHeight };
  showDialog({ dialogType, dialogId, cssClass, title, message, transition, ...size });
}

globalThis.launchPopUp = launch;
