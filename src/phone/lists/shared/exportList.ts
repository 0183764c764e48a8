import { exportAddress, requestExport, withCsrfToken } from '#forms/exportServlet';
import { type ExportedList, gridExportFields } from '#kit/export/gridExportFields';
import { postForDocument } from '#kit/files/postForDocument';

/** Has the server make a document of a list. With receivers, it sends the document to them. */
export function exportList(format: string, list: ExportedList, mail: { SEND_TO?: string } | false) {
  const fields = gridExportFields(format, list);
  if (mail) requestExport({ ...fields, ...mail });
  else postForDocument(exportAddress(), withCsrfToken(fields));
}
