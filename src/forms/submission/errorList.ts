import '#core/dialogs/dialog';
import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { isArray } from '#core/values/kinds';

/** The callbacks of a submission get the server's answer in this record. */
export interface SubmitAction {
  result: { ERR_MESS?: string | string[]; [field: string]: unknown };
}

/** Only a binding with a form object of its own passes one. */
export type SubmitCallback = (form: unknown, action: SubmitAction) => void;

export const systemErrorText = (): string =>
  VRB.getFWBundleValue('SYSTEM_ERROR') || VRB.getFWBundleValue('SYSERROR');

/** Shows the errors of an answer, and calls back when the user has read them. */
export function populateErrMsgWin(
  action: SubmitAction,
  failure?: SubmitCallback,
  form?: unknown,
): void {
  const errors = action.result.ERR_MESS ?? '';
  const dialog = new vq.Dialog({
    dialogType: 'ERROR',
    title: VRB.getFWBundleValue('VALIDATION_ERRORS'),
    // The dialog cleans this markup.
    message: isArray(errors)
      ? `<ul>${errors.map((error) => `<li>${error}</li>`).join('')}</ul>`
      : String(errors),
    // The caller waits for its callback, so OK is the only way out.
    closeInd: false,
    okHandler() {
      dialog.close();
      failure?.(form, action);
    },
  });
  dialog.show();
}

publish('vq.formelement.populateErrMsgWin', populateErrMsgWin);
