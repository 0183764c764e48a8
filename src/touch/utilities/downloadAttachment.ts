import { publish } from '#core/registries/publish';
import { exportAddress, withCsrfToken } from '#forms/exportServlet';
import { postInNewWindow } from '#kit/document/postInNewWindow';
// The binding's own handler takes the place of this one, so it has to come later.
import '#kit/export/exportHandler';

interface Attachment {
  bundleKey: string;
  attachmentRefNumber: string;
}

/** The document opens in a window of its own. */
function execute({ bundleKey, attachmentRefNumber }: Attachment): void {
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
  postInNewWindow(exportAddress(), withCsrfToken(fields));
}

publish('vq.app.exportHandler', { execute });
