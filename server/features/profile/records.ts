/*
 * Turns a stored profile into the two shapes that the app reads: the record of the summary page
 * and the data of the wizard. Both share `addressEntry`, but the wizard also gets its addresses as
 * columns, where index i of every list belongs to address i. The profile itself is only read, so
 * masking and formatting affect the answer alone.
 */
import { versionOf } from '../../core/versions';
import { inRupees } from '../orders/records/money';
import { contacts } from './contacts';
import { addressFields } from './forms';
import type { Profile, Values } from './profiles';

const addressEntry = (address: Values) => ({
  typeOfAddress: address.ADDR_TYPE_OF_ADDRESS,
  premiseBuildingVillage: address.ADDR_NAME_PREMISES,
  flatDoorBlock: address.ADDR_FLAT_NUM,
  roadStreetPost: address.ADDR_ROAD_NUM,
});

/**
 * An absent or empty amount is passed on as it is, so that it is not formatted as a sum of money.
 */
const amountText = (amount?: string) => amount && inRupees(amount);

/** Returns the single record of the summary. */
export function summaryOf({ values, addresses, taxReturns }: Profile) {
  const entityEnv = {
    CONSTITUTION_OF_FIRM_NAME: values.CONSTITUTION_OF_FIRM,
    dippNumber: values.DIPP_TXT_STATIC,
    dippMobileNumber: values.DIPP_MUB_NO_STATIC,
    UDHYOGAADHAAR: values.UDYOG_AAD_MUB,
  };
  // The profile holds a single bank account, so it is always the primary one.
  const account = {
    bankName: values.BANK_NAME,
    accounHolderName: values.ACCOUNT_HOLDER,
    accountNo: values.ACCOUNT_NUMBER,
    ifscCode: values.IFSC_CODE,
    primaryAccount: 'Yes',
  };
  // Without an account number the list of banks is empty, rather than holding one blank account.
  return {
    entityDetails: [{ entityEnv }],
    addressDetails: addresses.map(addressEntry),
    itrDetails: taxReturns.map((taxReturn) => ({
      assessmentYear: taxReturn.ASMT_YEAR_FLD,
      acknowledgentNumberForITR: taxReturn.ASMT_NUM_ITER,
      profitGainFromBusiness: amountText(taxReturn.ASMT_PROFIT),
      salesGrossReceiptsOFBusiness: amountText(taxReturn.ASMT_SALES),
    })),
    bankDetails: account.accountNo ? [account] : [],
  };
}

/**
 * The list fixes the order of the parts, and empty ones leave no stray comma. The sample of
 * `ORG-2` has no premises and gives `Registered office, 40 Market Yard, Surat, Gujarat, India,
 * 395003`.
 */
const lineOf = (address: Values) =>
  'TYPE_OF_ADDRESS NAME_PREMISES ROAD_NUM TOWN_CITY STATE_FLD COUNTRY PINCODE PHONE_NUM EMAIL_ID'
    .split(' ')
    .map((part) => address[`ADDR_${part}`])
    .filter(Boolean)
    .join(', ');

/** The data of a repeated sub-form are a list of values for each field. */
const rowsOf = (addresses: Values[]) => ({
  ...Object.fromEntries(addressFields.map((id) => [id, addresses.map((one) => one[id] ?? '')])),
  OFFICE_TYPE: addresses.map((address) => address.ADDR_TYPE_OF_ADDRESS),
  FULL_ADDRESS_FLD: addresses.map(lineOf),
});

/** Returns the data that the wizard loads, with only the newest tax return. */
export function wizardDataOf(profile: Profile) {
  const { values, addresses, taxReturns } = profile;
  // The same masked contacts are needed under two sets of keys: `itemId` for the form's fields and
  // `name` for `dataVal1`.
  const maskedBy = (key: 'itemId' | 'name') =>
    Object.fromEntries(contacts.map((one) => [one[key], one.mask(values[one.itemId])]));
  // The masked contacts must be spread after `values`, which holds the same keys unmasked. Without
  // a tax return, `taxReturns[0]` is undefined and adds no fields.
  return {
    formData: {
      ...values,
      ...taxReturns[0],
      ...maskedBy('itemId'),
      STARTUP_IND: profile.isStartUp,
      UDYOG_AADHAAR_IND: profile.hasUdyogAadhaar,
      MUL_ADDRSS_FORM: rowsOf(addresses),
      ...versionOf(profile),
    },
    dataVal1: maskedBy('name'),
    addressDetails: addresses.map(addressEntry),
  };
}
