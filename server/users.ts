import type { User } from './core/sessions/user';
import { amountFormats, dateFormats } from './core/startUp/formats';

const seller1: User = {
  name: 'seller1',
  binding: 'phone',
  workspaces: [
    'ORDERS_WS',
    'CLAIMS_WS',
    'REPORTS_WS',
    'WIDGETS_WS',
    'LISTS_WS',
    'FORMS_WS',
    'REQUESTS_WS',
    'DYV',
    'NEW_SELLER_DASHBOARD',
  ],
  settings: { setLoggedInUserName: 'Asha Rao' },
  details: {
    userDetails: {
      userId: 'seller1',
      userType: 'seller',
      firstName: 'Asha',
      primaryOrgId: 'ORG-1',
      primaryOrgName: 'Sample Traders',
      primaryMobile: '9000000001',
      primaryEmail: 'asha@example.org',
      groupName: 'can_manage_order_fullfillment',
      adminUser: 'Y',
      hasOrders: 'true',
      lastLoginDate: '@NOW@',
      companyAddress: [
        { address: '1 Sample Street, Pune', state: 'Maharashtra', gstin: '27AAAAA0000A1Z5' },
      ],
      companyBankDetails: [{ bankName: 'Sample Bank', primaryAccount: true }],
      slrBlacklistInd: 'false',
      slrDefaulterInd: 'false',
      slrDisabledInd: 'false',
      slrFlaggedInd: 'false',
      slrSuspendedInd: 'false',
      slrWatchlistInd: 'false',
      slrReason: '',
    },
  },
};

/** This is the same seller, but reads from right to left and writes amounts and dates differently. */
const rtl1: User = {
  ...seller1,
  name: 'rtl1',
  settings: {
    ...seller1.settings,
    setLangDirectionRTL: true,
    ...amountFormats.EUROPE,
    ...dateFormats['MM-dd-yyyy'],
  },
};

/** Everybody who can sign on. The sign-on page proposes the first user. */
export const users: [User, ...User[]] = [seller1, rtl1];
