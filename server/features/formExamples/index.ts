/*
 * Gathers the example forms, their widgets, texts and server actions into one feature record.
 * Workspaces and forms are functions of the user, because the tabs and the buttons of the sending
 * form depend on the binding, whereas widgets and actions are the same for everybody.
 */
import { serverScript } from '../../builders/scripts';
import type { Feature } from '../../core/feature';
import { adapterForm } from './adapterForm';
import { productForms } from './productForm';
import { listedProducts, listProduct, parcelLookup } from './products';
import { quoteForms, sendQuote, storedQuote } from './quote';
import { saveTerms, storedTerms } from './savedTerms';
import { formsWorkspaceFor, formWidgets, previewContainer, sendingFormFor } from './screens';
import { registerSupplier, supplierForms } from './supplier';
import { termsForms } from './terms';
import texts from './texts.json';
import { addWarehouse, warehouseForms } from './warehouse';

/** Shows each kind of field and form in the workspace "Forms". Every binding draws these records. */
export const formExamples: Feature = {
  workspaces: (user) => [formsWorkspaceFor(user)],
  widgets: [...formWidgets, listedProducts, parcelLookup],
  // The spread lists hold tab pages and table rows beside the forms that contain them, so a page
  // added to a form belongs in its list as well. The adapter form is registered for every user,
  // though the desktop and web workspaces have no tab for it.
  forms: (user) => [
    ...productForms,
    ...warehouseForms,
    ...termsForms,
    ...quoteForms,
    ...supplierForms,
    sendingFormFor(user),
    adapterForm,
  ],
  formContainers: [previewContainer],
  texts,
  modules: serverScript('formExamples', 'WSPACE_FORMS_WS'),
  // The package contains the listener of `ADAPTER_FORM`, but no page of the app loads it.
  dependencies: { WSPACE_FORMS_WS: ['pluginAdapterListener'] },
  holders: () => ({
    GLOBAL_CURRENCY: { KWD: '3' },
    JSLOADER: { pluginAdapterListener: { URL: '../pluginAdapterListener.js' } },
  }),
  actions: {
    'LIST_PRODUCT / FORM_EXAMPLES': listProduct,
    'ADD_WAREHOUSE / FORM_EXAMPLES': addWarehouse,
    'LOAD_TERMS / FORM_EXAMPLES': storedTerms,
    'SAVE_TERMS / FORM_EXAMPLES': saveTerms,
    'LOAD_QUOTE / FORM_EXAMPLES': storedQuote,
    'SEND_QUOTE / FORM_EXAMPLES': sendQuote,
    'REGISTER_SUPPLIER / FORM_EXAMPLES': registerSupplier,
  },
};
