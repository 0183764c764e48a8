/*
 * Builds the supplier form from three tab pages and registers what it sends. The pages are
 * separate forms, but their values reach registerSupplier as one flat object, so item ids must not
 * repeat across tabs. Accepted suppliers are kept per user and are read back through suppliersOf
 * to find duplicates.
 */
import { buttonRow, choice, item, mandatory } from '../../builders/forms';
import type { Context } from '../../core/marketplace';
import {
  bannerPanel,
  exampleForm,
  inRupees,
  tabPanel,
  twoColumns,
  wide,
  withHelp,
} from './exampleForm';
import { type Fault, isAboveZero, isSame, keep, keptOf, textOf, type Values } from './keeping';
import { parcelLookup } from './products';

/** A desktop has room for labels beside their fields. */
const labelsAside = { labelAlignType: 'left', labelCharCount: '22' };

/**
 * FIRST_PARCEL can't be edited by hand; the lookup after it uses the same parcel widget as the
 * product form.
 */
const companyTab = exampleForm(
  'SUPPLIER_COMPANY',
  [
    mandatory('COMPANY_NAME', 'TEXT', { minLength: '3', maxLength: '60', ...withHelp }),
    mandatory('CONTACT_MAIL', 'TEXT', { vType: 'EMAIL' }),
    item('ADDRESS', 'TEXTAREA', { maxNumLines: '4', maxCharsPerLine: '40' }),
    item('GST_NUMBER', 'TEXT', { conditionalInd: 'Y', maxLength: '15' }),
    item('SPACE_BELOW_ADDRESS', 'EMPTY-ROW'),
    item('FIRST_PARCEL', 'TEXT', { editableInd: 'N' }),
    item('FIND_FIRST_PARCEL', 'INDPNDNT_LKUP', {
      widgetId: parcelLookup.id,
      dsKeyColumnId: 'NO',
    }),
    item('SALES_BY_CITY', 'WIDGET', {
      widgetId: 'SALES_BY_CITY_APP',
      maxNumLines: '12',
      resizableInd: 'Y',
      hideLabel: 'Y',
      ...wide,
    }),
  ],
  { plainLbl: 'Company', ...labelsAside, ...twoColumns },
);

/**
 * ACCOUNT_NUMBER and CREDIT_LIMIT are read by id when the supplier registers. The limit is
 * optional here, so the server has to accept a blank one.
 */
const bankTab = exampleForm(
  'SUPPLIER_BANK',
  [
    mandatory('ACCOUNT_HOLDER', 'TEXT', { maxLength: '60' }),
    mandatory('ACCOUNT_NUMBER', 'TEXT', { vType: 'NUMBER', copyPasteInd: 'Y', ...withHelp }),
    item('CREDIT_LIMIT', 'AMOUNT', inRupees),
    choice('PAID_BY', 'RADIO_GROUP', { NEFT: 'Bank transfer', UPI: 'UPI' }),
  ],
  { plainLbl: 'Bank', ...labelsAside, ...twoColumns },
);

const papersTab = exampleForm(
  'SUPPLIER_PAPERS',
  [
    item('SUPPLIER_FILES', 'UPLOADPANEL', {
      uploadFileFormats: 'pdf,jpg,png',
      uploadCount: 3,
      ...withHelp,
    }),
    bannerPanel('EXAMPLES'),
  ],
  { plainLbl: 'Papers', ...labelsAside },
);

/**
 * One array feeds both the tab panel and the exported list of forms, so a page added here reaches
 * both.
 */
const tabs = [companyTab, bankTab, papersTab];

/** Only the desktop shows this form. Its tabs fill the height of the form. */
export const supplierForm = exampleForm(
  'SUPPLIER_FORM',
  [
    item('MANDATORY_NOTE', 'MAND_TEXT'),
    item('CONDITIONAL_NOTE', 'COND_MAND_TEXT'),
    tabPanel('SUPPLIER_TABS', tabs, { ctxContainerInd: 'Y', ...wide }),
    { ...buttonRow('FORM_BUTTONS', ['REGISTER_SUPPLIER'], 'REGISTER_SUPPLIER'), ...wide },
    { ...buttonRow('DESK_BUTTONS', ['OPEN_NOTES', 'OPEN_TRANSFER']), ...wide },
  ],
  { formLogo: 'pictures/logo.png', ...labelsAside, ...twoColumns },
);

export const supplierForms = [supplierForm, ...tabs];

/** One supplier has registered before. */
const suppliersOf = (context: Context): Values[] => [
  { COMPANY_NAME: 'Test' },
  ...keptOf(supplierForm.id, context),
];

/**
 * The checks run in order and the first fault ends them, so the user is told about one field at a
 * time.
 */
export const registerSupplier = keep(supplierForm.id, {
  faultOf(values, context): Fault | undefined {
    const { COMPANY_NAME, ACCOUNT_NUMBER, CREDIT_LIMIT } = values;
    if (!textOf(COMPANY_NAME)) return ['The supplier needs a name.', 'COMPANY_NAME'];
    // The names are compared without case or outer spaces, so " test" is refused because of the
    // supplier who is there from the start. Sending the last form again unchanged is confirmed by
    // keep before this check, which would otherwise refuse it as a duplicate.
    if (suppliersOf(context).some((one) => isSame(one.COMPANY_NAME, COMPANY_NAME))) {
      return ['This supplier is registered already.', 'COMPANY_NAME'];
    }
    // The number is tested as text, so leading zeros are fine: 00123 passes, whereas "12 34" and
    // an empty value are refused.
    if (!/^\d+$/.test(textOf(ACCOUNT_NUMBER))) {
      return ['An account number has digits only.', 'ACCOUNT_NUMBER'];
    }
    // A blank limit means that none was given and passes. Once something is entered it must be a
    // plain positive amount: 2500.50 passes, but 0 and 1,000 don't.
    if (textOf(CREDIT_LIMIT) && !isAboveZero(CREDIT_LIMIT)) {
      return ['The credit limit must be above zero.', 'CREDIT_LIMIT'];
    }
  },
  confirmation: 'The supplier is registered.',
});
