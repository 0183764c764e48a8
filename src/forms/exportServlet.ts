import { joinAddress } from '#core/paths/join';
import { ajax } from '#core/server/ajax';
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

/** Has the server create and send a document, and tells the user the result. */
export function requestExport(params: RequestParams): void {
  ajax({
    url: exportAddress(),
    params,
    failureMessage: false,
    timeout: 0,
    success: (answer) => (answer ? showExportResult(answer as ExportAnswer) : showExportFailure()),
    failure: showExportFailure,
  });
}
