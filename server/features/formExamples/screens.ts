import { formContainer, item } from '../../builders/forms';
import { formWidget } from '../../builders/widgets';
import { layout, type Workspace, workspace } from '../../builders/workspaces';
import type { User } from '../../core/sessions/user';
import type { Binding } from '../../core/startUp/bindings';
import { bookingsFor } from '../bookings/list';
import { adapterForm } from './adapterForm';
import { exampleForm } from './exampleForm';
import { productForm } from './productForm';
import { quoteForm } from './quote';
import { supplierForm } from './supplier';
import { termsForm } from './terms';
import { warehouseForm } from './warehouse';

const openers = ['OPEN_PICKUP', 'OPEN_PAYOUT', 'OPEN_PRICE_REQUEST'];

/** On touch screens and web pages every form container opens in a window, never in a widget. */
export function sendingFormFor({ binding }: User) {
  const inPlace = binding === 'phone' || binding === 'desktop' ? ['OPEN_PICKUP_HERE'] : [];
  const ids = [...openers, ...inPlace, 'OPEN_PREFERENCES'];
  return exampleForm(
    'SENDING_FORM',
    ids.map((id) => item(id, 'BUTTON')),
  );
}

/** The script passes the form whose data this window shows. */
export const previewContainer = formContainer('PREVIEW_CONT', productForm, { PRINT_IND: 'Y' });

const exportTools = { FLD_TOOLS_LIST: 'pdf,print' };

const formsByTab = {
  FORMS_FIELDS: [formWidget('PRODUCT_FORM_APP', productForm, exportTools)],
  FORMS_STEPS: [
    formWidget('WAREHOUSE_FORM_APP', warehouseForm),
    formWidget('TERMS_FORM_APP', termsForm),
  ],
  FORMS_ROWS: [formWidget('QUOTE_FORM_APP', quoteForm, exportTools)],
  // A widget only names its form, so the buttons don't matter here.
  FORMS_SENDING: [formWidget('SENDING_FORM_APP', exampleForm('SENDING_FORM', []))],
};

/** The phone's own functions are no use on the desktop, which has room for a larger form. */
const ownTabs = {
  phone: { FORMS_PHONE: [formWidget('ADAPTER_FORM_APP', adapterForm)] },
  desktop: { FORMS_SUPPLIER: [formWidget('SUPPLIER_FORM_APP', supplierForm, exportTools)] },
};

export const formWidgets = [formsByTab, ...Object.values(ownTabs)].flatMap((tabs) =>
  Object.values(tabs).flat(),
);

/** A web page can show neither of the two. */
const tabsFor = (binding: Binding) => {
  if (binding === 'web') return {};
  return binding === 'desktop' ? ownTabs.desktop : ownTabs.phone;
};

export function formsWorkspaceFor(user: User): Workspace {
  const hasOwnBookings = user.workspaces.includes('BOOKINGS_WS');
  const tabs = {
    ...formsByTab,
    FORMS_SENDING: [...formsByTab.FORMS_SENDING, ...(hasOwnBookings ? [] : [bookingsFor(user)])],
    ...tabsFor(user.binding),
  };
  return workspace(
    'FORMS_WS',
    Object.entries(tabs).map(([id, widgets]) => layout(id, widgets)),
    { WORKSPACE_LAYOUT: 'TAB' },
  );
}
