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

function tellResult(answer: ExportAnswer): void {
  const reason = answer.ERROR_MESSAGE || serverError(answer);
  if (outcomeOf({ code: answer.STATUS, reason }) === 'unknown') tellLostAnswer();
  else showExportResult(answer);
}

/** Has the server create a document and send it by e-mail, and tells the user the result. */
export function requestExport(params: RequestParams): void {
  ajax({
    url: exportAddress(),
    params,
    isChange: true,
    // What the user has entered is still to be sent, and they go on with it.
    sentForms: [],
    failureMessage: false,
    timeout: 0,
    success: (answer) => tellResult(answer as ExportAnswer),
    failure(request) {
      if (outcomeOfFailure(request) === 'unknown') tellLostAnswer();
      else showExportFailure();
    },
  });
}
