/*
 * Requests a stored file from the export servlet by its reference number and bundle key, and
 * leaves opening the answer to the outlet.
 */
import { exportAddress, withCsrfToken } from '../exportServlet';
import { outlets } from './outlets';

export interface Attachment {
  attachmentRefNumber?: string;
  bundleKey?: string;
}

/** Opens a stored file. */
export function downloadAttachment({ attachmentRefNumber, bundleKey }: Attachment): void {
  const fields = {
    EXPORT_FORMAT: 'DOWNLOAD',
    INPUT_ACTION: 'EXPORT_ACTION',
    INPUT_FUNCTION_CODE: 'VSBLTY',
    INPUT_PRODUCT: 'VARNEL',
    INPUT_SUB_PRODUCT: 'VARNEL',
    PAGE_CODE_TYPE: 'FILE_DOWNLOAD',
    PRODUCT_NAME: 'VARNEL',
    BUNDLE_KEY: bundleKey,
    REFERENCE_NUMBER: attachmentRefNumber,
  };
  // Until an outlet has been provided, this call does nothing, and the fields are not even built
  // with the token.
  outlets.postForDocument?.(exportAddress(), withCsrfToken(fields));
}
