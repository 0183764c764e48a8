import { joinAddress } from '#core/paths/join';
import { ajax } from '#core/server/ajax';
import { serverError } from '#core/server/answerChecks';
import { tellLostAnswer } from '#core/server/lostAnswer';
import { outcomeOf, outcomeOfFailure } from '#core/server/outcome';
import type { RequestParams } from '#core/server/requestConfig';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import { type ExportAnswer, showExportFailure, showExportResult } from './exportResult';

export const exportAddress = (): string =>
  joinAddress(workspaceMetadata.getContextRoot(), preferences.getexportServletPath());

/** A request without `ajax` has to include the session's token itself. */
export const withCsrfToken = (fields: RequestParams): RequestParams => ({
  ...fields,
  [systemPreferences.getCSRFKeyName()]: systemPreferences.getCSRFUniqueId(),
});

/** Gets whether a mail has gone out, just before the user is told. */
export type MailEnd = (isSent: boolean) => void;

function tellResult(answer: ExportAnswer, end: MailEnd): void {
  const reason = answer.ERROR_MESSAGE || serverError(answer);
  const outcome = outcomeOf({ code: answer.STATUS, reason });
  end(outcome === 'done');
  if (outcome === 'unknown') tellLostAnswer();
  else showExportResult(answer);
}

/** Has the server create a document and send it by e-mail, and tells the user the result. */
export function requestExport(params: RequestParams, end?: MailEnd): void {
  let hasEnded = false;
  const endOnce = (isSent: boolean) => {
    if (!hasEnded) end?.(isSent);
    hasEnded = true;
  };
  ajax({
    url: exportAddress(),
    params,
    isChange: true,
    // What the user has entered is still to be sent, and they go on with it.
    sentForms: [],
    failureMessage: false,
    timeout: 0,
    success: (answer) => tellResult(answer as ExportAnswer, endOnce),
    failure(request) {
      endOnce(false);
      if (outcomeOfFailure(request) === 'unknown') tellLostAnswer();
      else showExportFailure();
    },
    // At the end of the session, nothing else runs. Whoever stays can send the mail again.
    complete: () => endOnce(false),
  });
}
