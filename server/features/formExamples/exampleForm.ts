import {
  choice,
  type Form,
  type FormParts,
  form,
  group,
  type Item,
  subForm,
} from '../../builders/forms';

export const bundle = 'formExamples';

/** Builds a form of the workspace "Forms". Few users open these, so they are not part of the sync. */
export const exampleForm = (id: string, items: Item[], parts: FormParts = {}) =>
  form(id, items, { bundleKey: bundle, sync: 'never', ...parts });

export const fieldSet = (id: string, items: Item[], properties = {}) =>
  group(id, 'FIELD-SET', items, properties);

/** On the desktop the first property only closes the field set, and the second allows the user to open it. */
export const foldable = { collapsibelInd: 'Y', toggleInd: 'Y' };

/** The label of a tab is the `plainLbl` of its form. The user can only leave a valid tab. */
export const tabPanel = (id: string, tabs: Form[], properties = {}) =>
  group(
    id,
    'TABPANEL',
    tabs.map((tab) => subForm(tab, { plainLbl: tab.definition.plainLbl })),
    { validOnSwitchInd: 'Y', ...properties },
  );

/** On a phone the columns stand below one another. */
export const twoColumns = { totalColumns: '2' };
export const wide = { colSpan: '2' };

/** Some bindings show the key of a heading as it is, so it has none. */
export const heading = (plainLbl: string) => ({ displayNmKey: '', plainLbl, ...wide });

export const required = { requiredInd: 'Y' };
export const withHelp = { helpInd: 'Y' };
export const inRupees = { linkedCurrComp: 'INR', appendCurrMode: 'SUF_CODE' };

/** A table offers "Add Next" only when these two differ. */
export const extensible = { minLength: '1', maxLength: '20' };

/** Shows the banners of the landing page. */
export const bannerPanel = (id: string) =>
  choice(
    id,
    'IMAGEPANEL',
    {
      PRODUCTS: 'pictures/landing/products.svg',
      SELLERS: 'pictures/landing/sellers.svg',
    },
    { containerHeight: '80' },
  );
