/*
 * Holds the sellers' profiles in a map from organisation id to profile, filled from the accounts
 * and the samples below. `ownProfile` resolves the caller's organisation and reads the map; if
 * there is no entry, it builds a first profile but does not store it. Reading therefore never adds
 * an entry, and a profile made this way enters the map only when an update sets it.
 */
import type { Context } from '../../core/marketplace';
import { detailOf, hasRole, ownOrganisation } from '../../core/sessions/roles';
import type { User } from '../../core/sessions/user';
import { perServer } from '../../core/state';
import type { Fields } from '../../core/transport/request';

/** Texts by the ids of the wizard's fields. */
export type Values = Record<string, string>;

export interface Profile {
  name: string;
  isStartUp: boolean;
  hasUdyogAadhaar: boolean;
  /** The contacts without masks, and the one bank account. */
  values: Values;
  /**
   * The order matters: the first address supplies the town in the administrator's list.
   */
  addresses: Values[];
  /** The newest tax return comes first. */
  taxReturns: Values[];
}

/**
 * `rest` is spread last, so it can add fields or override the country. A field that is not given
 * is absent, not empty, and readers must allow for that.
 */
const address = (type: string, premises: string, road: string, rest: Values): Values => ({
  ADDR_TYPE_OF_ADDRESS: type,
  ADDR_NAME_PREMISES: premises,
  ADDR_ROAD_NUM: road,
  ADDR_COUNTRY: 'India',
  ...rest,
});

/**
 * Amounts stay texts as entered, with or without decimals, and are formatted only when the summary
 * is built.
 */
const taxReturn = (year: string, number: string, profit: string, sales: string): Values => ({
  ASMT_ITR_TYPE: 'ITR-6',
  ASMT_YEAR_FLD: year,
  ASMT_NUM_ITER: number,
  ASMT_PROFIT: profit,
  ASMT_SALES: sales,
});

/**
 * Each sample may leave out parts, as `ORG-2` does with its flags and tax returns; `firstProfile`
 * supplies the defaults.
 */
const samples: Record<string, Partial<Profile>> = {
  'ORG-1': {
    isStartUp: true,
    hasUdyogAadhaar: true,
    values: {
      CONSTITUTION_OF_FIRM: 'Public Limited',
      DIPP_TXT_STATIC: 'DIPP1234',
      DIPP_MUB_NO_STATIC: '9000000011',
      COMPANY_PAN_FLD: 'AAAAA0000A',
      CIN_TXT_FLD: 'U52100MH2015PLC000001',
      UAM_TXT_FLD: 'MH26A0000001',
      UDYOG_AAD_MUB: '9000000021',
      OWNERSHIP_TYPE: 'General',
      BANK_NAME: 'Sample Bank',
      ACCOUNT_HOLDER: 'Sample Traders',
      ACCOUNT_NUMBER: '100200300400',
      IFSC_CODE: 'SMPL0000001',
    },
    addresses: [
      address('Registered office', 'Sample House', '1 Sample Street', {
        ADDR_FLAT_NUM: '12',
        ADDR_AREA_LOC: 'Camp',
        ADDR_TOWN_CITY: 'Pune',
        ADDR_STATE_FLD: 'Maharashtra',
        ADDR_PINCODE: '411001',
      }),
      address('Warehouse', 'North Yard', '7 Depot Road', {
        ADDR_AREA_LOC: 'Udhna',
        ADDR_TOWN_CITY: 'Surat',
        ADDR_STATE_FLD: 'Gujarat',
        ADDR_PINCODE: '395010',
      }),
    ],
    taxReturns: [
      taxReturn('2025-26', '482910375610925', '1840000', '21500000.000'),
      taxReturn('2024-25', '371820264510824', '1275000', '16800000'),
    ],
  },
  'ORG-2': {
    values: {
      CONSTITUTION_OF_FIRM: 'Proprietorship',
      COMPANY_PAN_FLD: 'BBBBB0000B',
      BANK_NAME: 'Example Bank',
      ACCOUNT_HOLDER: 'Quick Supplies',
      ACCOUNT_NUMBER: '500600700800',
      IFSC_CODE: 'EXMP0000002',
    },
    addresses: [
      address('Registered office', '', '40 Market Yard', {
        ADDR_TOWN_CITY: 'Surat',
        ADDR_STATE_FLD: 'Gujarat',
        ADDR_PINCODE: '395003',
      }),
    ],
  },
};

function firstProfile(user: User): Profile {
  // An organisation without a sample gives undefined here, and spreading that adds nothing.
  const sample = samples[detailOf(user, 'primaryOrgId')];
  // The sample must follow the defaults to override them, and the merged `values` must follow the
  // sample, or its own `values` would drop the account's mobile number and e-mail. The copy is
  // shallow: the lists of addresses and tax returns are the sample's own arrays, so replace them
  // rather than change them in place.
  return {
    name: detailOf(user, 'primaryOrgName'),
    isStartUp: false,
    hasUdyogAadhaar: false,
    addresses: [],
    taxReturns: [],
    ...sample,
    values: {
      MOBILE_NUM: detailOf(user, 'primaryMobile'),
      EMAIL_ID_FLD: detailOf(user, 'primaryEmail'),
      ...sample?.values,
    },
  };
}

/** The profiles by organisation. The first user of each gives the contact. An update replaces the whole profile. */
export const profilesOf = perServer(({ accounts }) => {
  // A map keeps the order of insertion, so the administrator's list follows the order of the
  // accounts.
  const profiles = new Map<string, Profile>();
  for (const { user } of accounts.values()) {
    const organisation = detailOf(user, 'primaryOrgId');
    // Users who are not sellers get no entry, and a later seller of the same organisation does not
    // overwrite the first.
    if (hasRole(user, 'seller') && !profiles.has(organisation)) {
      profiles.set(organisation, firstProfile(user));
    }
  }
  return profiles;
});

/** Refuses a request that names another seller's organisation. */
export const ownProfile = ({ sellerOrgId }: Fields, context: Context): Profile =>
  profilesOf(context).get(ownOrganisation(context, sellerOrgId)) ?? firstProfile(context.user);
