import { showErrorDialog } from '#core/dialogs/dialog';
import { vq } from '#core/root';
import { type Outcome, outcomeOf } from '#core/server/outcome';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { isObject } from '#core/values/kinds';
import { markupOf } from '#core/values/texts';
import type { FormManager } from '../../manager/formManager';
import { containerConstants } from '../containerConstants';

export interface SubmitAnswer {
  OD_STATUS?: string;
  /** A text without markup, which may contain what the user has typed. */
  OD_STATUS_DESC?: string;
  /** The message for each field, by item id. */
  RESP_MARK_INVALID?: Record<string, string>;
  /** The challenge for a signature. */
  PARAM1?: string;
}

export const submitOutcome = (answer: SubmitAnswer): Outcome =>
  outcomeOf({
    code: answer.OD_STATUS,
    reason: answer.OD_STATUS_DESC || answer.RESP_MARK_INVALID,
  });

export const isGood = (answer: SubmitAnswer): boolean => submitOutcome(answer) === 'done';

/** Shows the server's reason. Without an answer, it reports a failed request. */
export function showRefusal(
  { OD_STATUS_DESC }: SubmitAnswer = {},
  titleKey = 'LBL_ERROR',
  textKey = 'ERR_SORRY_MSG_FOR_FAIL',
): void {
  showErrorDialog(
    frameworkText(titleKey),
    markupOf(OD_STATUS_DESC) || VRB.getFWBundleValue(textKey),
  );
}

export function markRefusedFields(form: FormManager, { RESP_MARK_INVALID }: SubmitAnswer): void {
  if (form.hasEnded || !isObject(RESP_MARK_INVALID)) return;
  for (const [itemId, message] of Object.entries(RESP_MARK_INVALID)) {
    form.markInvalid(itemId, message);
  }
}

export function showSuccess({ OD_STATUS_DESC }: SubmitAnswer): void {
  const dialog = new vq.Dialog({
    dialogType: 'MESSAGE',
    title: frameworkText('LBL_MESSAGE'),
    message:
      markupOf(OD_STATUS_DESC) ||
      frameworkText('MSG_TRANSACTION_RELEASED', containerConstants.MESSAGE_DESC),
    okHandler: () => dialog.close(),
  });
  dialog.show();
}
