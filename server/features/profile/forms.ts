/*
 * Defines the forms of the seller's profile: a wizard with four steps, and a separate form in
 * which one address is edited. Small helpers give the items their common properties, and the steps
 * are written as forms of their own and then nested in the wizard's tabs. The lists of field ids
 * are derived from the same items, so a field added to a form also reaches the code that uses
 * those lists.
 */
import {
  action,
  buttonRow,
  choice,
  form,
  formContainer,
  group,
  type Item,
  item,
  itemsOf,
  mandatory,
  rows,
  subForm,
} from '../../builders/forms';

/** Sellers seldom open these forms, so they are not part of the sync. */
const profileForm = (id: string, items: Item[], parts = {}) =>
  form(id, items, { bundleKey: 'profile', sync: 'never', ...parts });

const hidden = { visibleInd: 'N' };
const required = { requiredInd: 'Y' };
/**
 * This limits the length only from above. Where the exact length matters, a minimum must be added,
 * as for `ADDR_PINCODE`, which takes exactly six digits.
 */
const digits = (length: number) => ({ vType: 'NUMBER', maxLength: String(length) });

/** What the user types there must be a number. The server's mask is as long, and also valid. */
const mobileNumber = { minLength: '10', maxLength: '10' };

const text = (id: string, properties = {}) => item(id, 'TEXT', properties);
/**
 * The given properties come last, so they could override the read-only setting.
 */
const shownText = (id: string, properties = {}) => text(id, { editableInd: 'N', ...properties });
const toggle = (id: string) => item(id, 'TOGGLE', { readOnlyInd: 'N' });
const button = (id: string, properties = {}) => item(id, 'BUTTON', properties);
const fieldSet = (id: string, items: Item[]) => group(id, 'FIELD-SET', items);

/** The summary shows the stored values, so each key is also its label. */
const combo = (id: string, labels: string[], properties = {}) =>
  choice(id, 'COMBO', Object.fromEntries(labels.map((label) => [label, label])), {
    includeSelectInd: 'Y',
    ...properties,
  });

/**
 * The `DIPP` items start hidden, both the static texts with their change button and the panel for
 * entering and verifying a number.
 */
const constitution = profileForm('CONSTITUTION_FRM', [
  combo(
    'CONSTITUTION_OF_FIRM',
    ['Proprietorship', 'Partnership', 'Private Limited', 'Public Limited'],
    required,
  ),
  mandatory('MOBILE_NUM', 'TEXT', mobileNumber),
  text('ALTERNATIVE_MOB_NUM', mobileNumber),
  mandatory('EMAIL_ID_FLD', 'TEXT', { vType: 'EMAIL' }),
  text('ALTERNATE_EMAIL', { vType: 'EMAIL' }),
  toggle('STARTUP_IND'),
  shownText('DIPP_TXT_STATIC', hidden),
  shownText('DIPP_MUB_NO_STATIC', hidden),
  button('DIPP_CHANGE', hidden),
  group(
    'DIPP_DYNAMIC_PNL',
    'PANEL',
    [text('DIPP_TXT'), text('DIPP_MUB_NO', digits(10)), button('VERIFY_DIPP_BTN')],
    hidden,
  ),
]);

/**
 * These stand apart from the form because `taxReturnFields` is derived from them. The button is
 * added in the form itself, so that its id does not get among the fields.
 */
const taxReturnItems = [
  combo('ASMT_ITR_TYPE', ['ITR-3', 'ITR-4', 'ITR-5', 'ITR-6']),
  text('ASMT_YEAR_FLD', { maxLength: '7' }),
  text('ASMT_NUM_ITER', digits(15)),
  text('ASMT_PROFIT', digits(12)),
  text('ASMT_SALES', digits(12)),
];

const organisation = profileForm('ORG_DETAILS_PROPRIETOR_FRM', [
  fieldSet('COMPANY_SET', [
    mandatory('COMPANY_PAN_FLD', 'TEXT', { vType: 'ALPHANUMERIC', maxLength: '10' }),
    text('CIN_TXT_FLD', { vType: 'ALPHANUMERIC', maxLength: '21' }),
    button('VERIFY_CIN_BTN'),
  ]),
  fieldSet('AADHAAR_SET', [
    text('AADHAAR_NUMBER', digits(12)),
    text('AADHAAR_PHONE_NUM', digits(10)),
    button('VERIFY_AADHAAR_BTN'),
  ]),
  fieldSet('UDYOG_SET', [
    toggle('UDYOG_AADHAAR_IND'),
    text('UDYOG_AAD_MUB', { ...digits(10), ...hidden }),
    combo('OWNERSHIP_TYPE', ['General', 'Women-owned', 'Cooperative'], hidden),
    group('PANEL_ITEM444', 'PANEL', [text('UAM_TXT_FLD'), button('VERIFY_UAM_BTN')], hidden),
  ]),
  fieldSet('TAX_RETURN_SET', [...taxReturnItems, button('VERIFY_ITR_BTN')]),
]);

/**
 * This form is not a step of the wizard. It opens in its own container, and the step for addresses
 * shows only the finished rows.
 */
const addressForm = profileForm('ADDRESS_INFO_MUL_FRM', [
  combo('ADDR_TYPE_OF_ADDRESS', ['Registered office', 'Branch', 'Factory', 'Warehouse'], required),
  text('ADDR_FLAT_NUM'),
  text('ADDR_NAME_PREMISES'),
  text('ADDR_ROAD_NUM'),
  text('ADDR_AREA_LOC'),
  mandatory('ADDR_TOWN_CITY', 'TEXT'),
  mandatory('ADDR_PINCODE', 'TEXT', { ...digits(6), minLength: '6' }),
  text('ADDR_STATE_FLD'),
  text('ADDR_COUNTRY'),
  text('ADDR_PHONE_NUM', digits(12)),
  text('ADDR_EMAIL_ID', { vType: 'EMAIL' }),
  text('ADDR_TINCST'),
  text('ADDR_TINVAT'),
]);

const idsOf = (items: Item[]) => items.map(({ itemId }) => itemId);

/**
 * The ids are taken from the built form, so they include each address field without a second list
 * to maintain.
 */
export const addressFields = idsOf(itemsOf(addressForm.definition));
export const taxReturnFields = idsOf(taxReturnItems);

/**
 * The user sees the type, the full address and two buttons. The hidden items carry the single
 * fields of the address under the same ids as in the address form, so a row holds all that is
 * needed to edit it.
 */
const addressRow = profileForm('MUL_ADDRSS_FORM', [
  shownText('OFFICE_TYPE'),
  shownText('FULL_ADDRESS_FLD'),
  buttonRow('ADDRESS_BUTTONS', ['EDIT_ADDRESS_BTN', 'DELETE_ADDRESS_BTN']),
  ...addressFields.map((id) => item(id, 'HIDDEN')),
]);

/**
 * The step holds nothing but the repeated rows, one for each address.
 */
const addresses = profileForm('ADDRESS_DETAILS_FRM', [rows(addressRow)]);

const bank = profileForm('BANK_DETAILS_FRM', [
  mandatory('BANK_NAME', 'TEXT'),
  mandatory('ACCOUNT_HOLDER', 'TEXT'),
  mandatory('ACCOUNT_NUMBER', 'TEXT', digits(18)),
  mandatory('IFSC_CODE', 'TEXT', { vType: 'ALPHANUMERIC', minLength: '11', maxLength: '11' }),
]);

/**
 * The order here is the order of the tabs. If a step is added or removed, `enableSubmitAt` must
 * change too, since its '4' is the number of steps.
 */
const steps = [constitution, organisation, addresses, bank];

/** The ids of the texts and choices that don't belong to the addresses. */
export const wizardFields = idsOf(
  steps
    .flatMap(({ definition }) => itemsOf(definition))
    .filter(({ itemType }) => itemType === 'TEXT' || itemType === 'COMBO'),
);

/** Later steps can't be tapped, so that every changed step is checked. */
const way = { backNav: true, forwardNav: false, isClickEnabled: true, enableSubmitAt: '4' };

/**
 * The key in `jsonConf` must be the id of the tab panel, or the settings would not belong to any
 * panel of this form.
 */
export const wizard = profileForm(
  'SELLER_UPDATE_WIZARD',
  [
    group(
      'SELLER_UPDATE_TAB',
      'TABPANEL',
      steps.map((step) => subForm(step)),
      { validOnSwitchInd: 'Y' },
    ),
  ],
  { jsonConf: JSON.stringify({ wizard: { SELLER_UPDATE_TAB: way } }) },
);

/**
 * Nested forms are listed too, and so are the row and the address form, which are not steps.
 */
export const profileForms = [wizard, ...steps, addressRow, addressForm];

export const addressContainer = formContainer('ADDRESS_FRM_CONTAINER', addressForm, {
  ACTIONS: [action('SAVE_ADDRESS')],
});
