import type { Feature } from '../../core/feature';
import { download, upload } from './attachments';

/** Stores the files that users attach to forms, and returns them by their references. */
export const attachments: Feature = {
  routes: {
    '/fulfilment/pfus': upload,
    '/fulfilment/ExportServlet?PAGE_CODE_TYPE=FILE_DOWNLOAD': download,
  },
};
