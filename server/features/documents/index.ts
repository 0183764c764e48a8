import type { Feature } from '../../core/feature';
import { exportFile } from './exportFile';
import { exportForm } from './exportForm';
import { exportWidget } from './exportWidget';
import { sentMail } from './sentMail';

/** Makes documents from widgets, and from forms with the widgets in them. */
export const documents: Feature = {
  routes: {
    '/fulfilment/ExportServlet?INPUT_ACTION=EXPORT_FORM_ACTION': exportForm,
    '/fulfilment/ExportServlet?ONLY_CONTENT=Y': exportWidget,
    '/fulfilment/ExportServlet?WIDGET_ID': exportFile,
    '/fulfilment/sentMail': sentMail,
  },
};
