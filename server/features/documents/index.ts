import type { Feature } from '../../core/feature';
import { exportFile } from './exportFile';
import { exportForm } from './exportForm';
import { exportWidget } from './exportWidget';

/** Makes documents of widgets, and of forms with the widgets that stand in them. */
export const documents: Feature = {
  routes: {
    '/fulfilment/ExportServlet?INPUT_ACTION=EXPORT_FORM_ACTION': exportForm,
    '/fulfilment/ExportServlet?ONLY_CONTENT=Y': exportWidget,
    '/fulfilment/ExportServlet?WIDGET_ID': exportFile,
  },
};
