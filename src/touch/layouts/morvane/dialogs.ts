import type { DialogConfig } from '#core/needs';
import { vq } from '#core/root';

/** The dialogs of this binding take these settings as well. */
export interface TouchDialogConfig extends DialogConfig {
  dialogId?: string;
  cssClass?: string;
  cls?: string;
  /** Fills the whole page. */
  dialogFitTOthePage?: boolean;
  dialogWidth?: string;
  dialogHeight?: string;
  transition?: string;
}

/** Shows a dialog, or a window, that each of its buttons closes. */
export function showClosable(config: TouchDialogConfig): void {
  const Shown = config.dialogType === 'WINDOW' ? vq.Window : vq.Dialog;
  const close = () => shown.close();
  const handlers = { okHandler: close, yesHandler: close, noHandler: close, cancelHandler: close };
  const shown = new Shown({ ...config, ...handlers });
  shown.show();
}

declare global {
  var launchPopUp: typeof launch;
}

/** Scripts of the screens give the settings one by one. */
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
  showClosable({ dialogType, dialogId, cssClass, title, message, transition, ...size });
}

globalThis.launchPopUp = launch;
