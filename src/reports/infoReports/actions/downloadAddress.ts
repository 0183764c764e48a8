/*
 * Builds the address that downloads the file of a generated report: the servlet's path below the
 * context root, and a query with the fields that describe the file.
 */
import { joinAddress } from '#core/paths/join';
import { htmlDecode } from '#core/values/texts';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { GeneratedReport } from '../records';

export function downloadAddress(instanceId: string, row: GeneratedReport): string {
  // Entities are decoded before the query is encoded, so "R&amp;D" becomes "R&D" and then "R%26D".
  const name = htmlDecode(row.REPORT_NAME);
  const type = (row.FORMAT_NAME ?? '').toLowerCase();
  // For the report "Sales" with the instance 42 and the format "PDF", the two names are
  // "Sales_42.pdf" and "Sales42.pdf".
  const fields = {
    PAGE_CODE_TYPE: 'RDF_CODE',
    PRODUCT_NAME: 'VARNEL',
    INPUT_SUB_PRODUCT: 'VARNEL',
    INPUT_FUNCTION_CODE: 'VSBLTY',
    INPUT_ACTION: 'FILEATTACH_DOWNLOAD_ACTION',
    DOWNLOAD_FILENAME: `${name}_${instanceId}.${type}`,
    TRANS_REF_NO_DOWNLOAD: instanceId,
    CLIENT_DOWNLOAD_FILENAME: `${name}${instanceId}.${type}`,
    PUBLISHED_REP_ARCHIEVED_PATH: systemPreferences.getInfoRepFWArchivedPath() ?? '',
    FILE_TYPE: type,
  };
  const query = Object.entries(fields).map(([key, value]) => `${key}=${encodeURIComponent(value)}`);
  const servlet = joinAddress(workspaceMetadata.getContextRoot(), '/FileAttachDownloadServlet');
  return `${servlet}?${query.join('&')}`;
}
