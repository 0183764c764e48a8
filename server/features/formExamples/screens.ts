import { formContainer, item } from '../../builders/forms';
import { formWidget, viewOf, type Widget } from '../../builders/widgets';
import { layout, slot, workspace } from '../../builders/workspaces';
import { bookingsList } from '../bookings/list';
import { adapterForm } from './adapterForm';
import { exampleForm } from './exampleForm';
import { productForm } from './productForm';
import { quoteForm } from './quote';
import { termsForm } from './terms';
import { warehouseForm } from './warehouse';

export const sendingForm = exampleForm(
  'SENDING_FORM',
  ['OPEN_PICKUP', 'OPEN_PAYOUT', 'OPEN_PRICE_REQUEST', 'OPEN_PICKUP_HERE', 'OPEN_PREFERENCES'].map(
    (id) => item(id, 'BUTTON'),
  ),
);

/** The script gives this window the form whose data it is to show. */
export const previewContainer = formContainer('PREVIEW_CONT', productForm, { PRINT_IND: 'Y' });

const exportTools = { FLD_TOOLS_LIST: 'pdf,print' };

const formsByTab = {
  FORMS_FIELDS: [formWidget('PRODUCT_FORM_APP', productForm, exportTools)],
  FORMS_STEPS: [
    formWidget('WAREHOUSE_FORM_APP', warehouseForm),
    formWidget('TERMS_FORM_APP', termsForm),
  ],
  FORMS_ROWS: [formWidget('QUOTE_FORM_APP', quoteForm, exportTools)],
  FORMS_SENDING: [formWidget('SENDING_FORM_APP', sendingForm)],
  FORMS_PHONE: [formWidget('ADAPTER_FORM_APP', adapterForm)],
};

export const formWidgets = Object.values(formsByTab).flat();

const slotOf = (one: Widget) => slot(one, { WIDGET_BUNDLE_KEY: viewOf(one)?.FLD_BUNDLE_KEY });

const tabs = { ...formsByTab, FORMS_SENDING: [...formsByTab.FORMS_SENDING, bookingsList] };

export const formsWorkspace = workspace(
  'FORMS_WS',
  Object.entries(tabs).map(([id, widgets]) => layout(id, widgets.map(slotOf))),
  { WORKSPACE_LAYOUT: 'TAB' },
);
