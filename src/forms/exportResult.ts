import '#core/dialogs/dialog';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { markupOf } from '#core/values/texts';

/** In this answer, the server reports whether it has created and sent a document. */
export interface ExportAnswer {
  STATUS?: string;
  /** The name of what was exported. */
  SUBJECT?: string;
  ERROR_MESSAGE?: string;
}

function tell(isDone: boolean, message: string): void {
  const dialog = new vq.Dialog({
    dialogType: isDone ? 'MESSAGE' : 'ERROR',
    title: isDone ? 'SUCCESS' : 'ERROR',
    message,
    okHandler: () => dialog.close(),
  });
  dialog.show();
}

const text = (key: string) => VRB.getFWBundleValue(key);

export function showExportResult({ STATUS, SUBJECT, ERROR_MESSAGE }: ExportAnswer): void {
  const isDone = STATUS === 'SUCCESS';
  const outcome = isDone ? [text('EMAIL_SUCCESS')] : [text('EMAIL_FAIL'), markupOf(ERROR_MESSAGE)];
  tell(isDone, [text('EMAIL_MESSAGE'), markupOf(SUBJECT), ...outcome].join(' '));
}

/** Reports an export without an answer. */
export const showExportFailure = (): void => tell(false, text('EMAIL_FAIL_MESSAGE'));
