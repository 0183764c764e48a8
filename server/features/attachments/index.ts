import type { Feature } from '../../core/feature';
import { download, upload } from './attachments';

/** Stores the files that users attach to forms, and gives them back by their reference. */
export const attachments: Feature = {
  routes: {
    '/fulfilment/pfus': upload,
    '/fulfilment/ExportServlet?PAGE_CODE_TYPE=FILE_DOWNLOAD': download,
  },
};
