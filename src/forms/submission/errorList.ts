import { frameworkText } from '#core/texts/frameworkText';
import '#core/dialogs/dialog';
import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { isArray } from '#core/values/kinds';

/** The record with the server's answer that the callbacks of a submission get. */
export interface SubmitAction {
  result: { ERR_MESS?: string | string[]; [field: string]: unknown };
}

/** Only bindings with a form object of their own pass one. */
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
    title: frameworkText('VALIDATION_ERRORS'),
    // The dialog cleans this markup.
    message: isArray(errors)
      ? `<ul>${errors.map((error) => `<li>${error}</li>`).join('')}</ul>`
      : String(errors),
    // The caller waits for its callback, so the dialog can be closed only with OK.
    closeInd: false,
    okHandler() {
      dialog.close();
      failure?.(form, action);
    },
  });
  dialog.show();
}

publish('vq.formelement.populateErrMsgWin', populateErrMsgWin);
