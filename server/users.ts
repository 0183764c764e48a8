/*
 * Builds the table of sample users who can sign on, each with a binding, workspaces, settings and
 * details. `user` fills in what follows from a short description, and other users are made by
 * spreading a finished one and replacing some fields. `seller1` is the base of several others, so
 * a change to it reaches them too. Spreads copy only one level, so nested objects and lists are
 * shared between users. The constants must stand before their first use, and the first entry of
 * `users` is also the default of the server's `signOn`.
 */
import type { User } from './core/sessions/user';
import { amountFormats, dateFormats } from './core/startUp/formats';
import { marks } from './core/transport/marks';

/** The head's menu and the dashboard's rows link to these for every user. */
const commonWorkspaces = ['NEW_SELLER_DASHBOARD', 'ORDERS_WS', 'INCIDENT_WS', 'ORDER_SUMMARY'];

/** The workspace that opens from an offer's row. */
const offerWorkspaces = ['OFFERS_WS', 'INCIDENT_PRODUCT_WS'];

const sellerWorkspaces = [
  ...commonWorkspaces,
  ...offerWorkspaces,
  'ZAV_ORDER_SUMMARY',
  'OT_EBG_WS',
  'UPDATE_PROFILE_VQTPL_WS',
  'UPDATE_USER_PROFILE_WS',
];

/** The details of a service order link to these. */
const serviceWorkspaces = [
  'LOG_DIARY_WS',
  'CONSUMABLE_IDENTITY_WS',
  'ZAV_SERVICE_INVOICE_DETAILS_WS',
  'ZAV_SERVICE_INVOICE_SUMMARY',
];

/**
 * The officers take this list as it is, and the administrators get it with one more workspace, so
 * an addition here reaches both. The help desk has a list of its own, without the offers.
 */
const officerWorkspaces = [...commonWorkspaces, 'SELLER_ADMIN_WS', ...offerWorkspaces];

const adminWorkspaces = [...officerWorkspaces, 'PRODUCT_APPROVAL_WS'];

const demoWorkspaces = [
  'CLAIMS_WS',
  'REPORTS_WS',
  'INF_REPORT',
  'WIDGETS_WS',
  'LISTS_WS',
  'FORMS_WS',
  'REQUESTS_WS',
  'TILES_WS',
  'ORDER_SAMPLES_WS',
  'SERVICE_SAMPLES_WS',
  'DYV',
];

/**
 * `about` is optional in `User`, but `Required` makes it a must for users built from this.
 */
interface Person extends Required<Pick<User, 'name' | 'about'>> {
  fullName: string;
  userType: string;
  workspaces?: string[];
  /** These override the details that follow from the other fields. */
  userDetails: object;
  /**
   * These stand beside `userDetails` and not in it. They are spread last, so a `userDetails` key
   * in here would replace all the derived details.
   */
  appDetails?: object;
}

function user(person: Person): User {
  const { name, about, fullName, userType, workspaces = commonWorkspaces } = person;
  const [firstName = ''] = fullName.split(' ');
  const userDetails = {
    userId: name,
    userType,
    firstName,
    primaryEmail: `${firstName.toLowerCase()}@example.org`,
    groupName: '',
    lastLoginDate: marks.now,
    ...person.userDetails,
  };
  return {
    name,
    about,
    binding: 'phone',
    workspaces,
    settings: { setLoggedInUserName: fullName },
    details: { userDetails, ...person.appDetails },
  };
}

/**
 * The flags are texts, so 'false' would count as true in a plain condition.
 */
const sellerInGoodStanding = {
  groupName: 'can_manage_order_fullfillment',
  adminUser: 'Y',
  slrBlacklistInd: 'false',
  slrFlaggedInd: 'false',
};

/**
 * Shared by the sellers of one firm. Two colleagues of the first seller override only the mobile
 * number, and the users made from `seller1` take all of it along.
 */
const sampleTraders = {
  ...sellerInGoodStanding,
  primaryOrgId: 'ORG-1',
  primaryOrgName: 'Sample Traders',
  primaryMobile: '9000000001',
  hasOrders: 'true',
  regPercentageCompleted: '100',
  companyAddress: [
    { address: '1 Sample Street, Pune', state: 'Maharashtra', gstin: '27AAAAA0000A1Z5' },
    { address: '7 Depot Road, Surat', state: 'Gujarat', gstin: '24AAAAA0000A1Z5' },
  ],
  companyBankDetails: [{ bankName: 'Sample Bank', primaryAccount: true }],
};

/**
 * A `Set` keeps the first place of a duplicate. ORDERS_WS therefore moves to the front,
 * NEW_SELLER_DASHBOARD comes second, and the later ORDERS_WS from the common workspaces is
 * dropped.
 */
const seller1 = user({
  name: 'seller1',
  fullName: 'Asha Rao',
  userType: 'seller',
  about: { role: 'Seller', toTry: 'Accept an order, look at the dashboard, update the profile.' },
  workspaces: [
    ...new Set(['ORDERS_WS', ...sellerWorkspaces, ...serviceWorkspaces, ...demoWorkspaces]),
  ],
  userDetails: sampleTraders,
});

/** The same seller, but with a page from right to left, and with other formats for amounts and dates. */
const rtl1: User = {
  ...seller1,
  name: 'rtl1',
  about: { role: 'Seller, right to left', toTry: "See the first seller's screens mirrored." },
  settings: {
    ...seller1.settings,
    setLangDirectionRTL: true,
    ...amountFormats.EUROPE,
    ...dateFormats['MM-dd-yyyy'],
  },
};

/**
 * Not in the table itself; only `office1`, made from it, can sign on.
 */
const colleague = user({
  name: 'office1',
  fullName: 'Neha Joshi',
  userType: 'seller',
  about: { role: 'Seller in the office', toTry: 'Verify a bank guarantee, correct an invoice.' },
  workspaces: [...new Set(['ORDERS_WS', ...sellerWorkspaces, ...serviceWorkspaces, 'LISTS_WS'])],
  userDetails: { ...sampleTraders, primaryMobile: '9000000003' },
});

/** In a browser on a wide screen, some screens have controls that are missing on the phone. */
const inBrowser = (one: User): User => ({
  ...one,
  settings: { ...one.settings, setDevice: 'D', setHybrid: 'false' },
});

const office1 = inBrowser(colleague);

/**
 * `settings` below replaces the whole object that `user` made, so the full name has to be given
 * again there.
 */
const desk1: User = {
  ...user({
    name: 'desk1',
    fullName: 'Ravi Kulkarni',
    userType: 'seller',
    about: {
      role: 'Seller who works at a desk, with the desktop screens',
      toTry: 'Move and close widgets, choose another look, build a workspace of your own.',
    },
    workspaces: [
      'DESK_WS',
      'NOTICES_WS',
      'LEDGER_WS',
      'LISTS_WS',
      'WIDGETS_WS',
      'REPORTS_WS',
      'INF_REPORT',
      'REQUESTS_WS',
      'HANDBOOK_WS',
      'CONTAINERS_WS',
      'FORMS_WS',
      'APPS_WS',
    ],
    userDetails: { ...sampleTraders, primaryMobile: '9000000004' },
  }),
  binding: 'desktop',
  settings: {
    setApplicaionLayout: 'TAB_DOCK',
    setLoggedInUserName: 'Ravi Kulkarni',
    setHomePageURI: 'VQ_Home.jsp',
    setAlertViaPiggyBack: 'true',
    setAppDrag: true,
    setDesignVarnelInd: 'true',
    // Without limits, heights in pixels are ignored.
    setDefaultWidgetMinHeight: '100',
    setDefaultWidgetMaxHeight: '1000',
    setRatecardCurrencies: ['INR,Rupee', 'USD,Dollar', 'EUR,Euro'],
    setEquivalentCurrency: 'INR',
    // Lists narrower than this show each record in one cell.
    setResponsiveGridInd: true,
    setResponsiveGridPercent: 420,
  },
  savedViews: [
    {
      VIEW_ID: 'LARGEST_CITIES',
      WIDGET_ID: 'SALES_BY_CITY_APP',
      VIEW_DISPLAY_NM: 'Largest first',
      JSON_DATA: JSON.stringify({
        isCustomizerData: 'Y',
        _sortInfo: [{ field: 'VALUE', direction: 'DESC', position: 1 }],
      }),
    },
  ],
};

const touchWorkspaces = [
  'WIDGETS_WS',
  'LISTS_WS',
  'REPORTS_WS',
  'PAYMENT',
  'WINDOWS_WS',
  'FORMS_WS',
  'BOOKINGS_WS',
  'REQUESTS_WS',
  'MARKET_FORMS_WS',
];

/**
 * The spread keeps the first seller's full name, which fits since `namesake` keeps the name in the
 * details too.
 */
const touchSettings = {
  ...seller1.settings,
  // The buttons of a form stand as those of a question do: at the end, and the one that declines last.
  setActionButtonOrder: ':PN',
};

/** Another user with the same name and firm. Only the ids tell them apart. */
const namesake = (name: string): User => {
  // Both levels are spread because a new `details` or `userDetails` would otherwise lose its other
  // fields. For 'web1' the first name stays "Asha" and the firm stays the same, while the userId
  // becomes 'web1'. A plain spread, as for `rtl1`, leaves the userId at 'seller1'. Until the
  // caller overrides them, `about`, binding and workspaces are the first seller's.
  const { details } = seller1;
  return {
    ...seller1,
    name,
    details: { ...details, userDetails: { ...details.userDetails, userId: name } },
  };
};

/** The application layout decides how this user moves between workspaces. */
export const touch1 = (setApplicaionLayout = 'CARD'): User => ({
  ...namesake('touch1'),
  about: {
    role: 'Seller with the touch screens',
    toTry: 'Pick a workspace from the cards, and see its widgets, lists, charts and forms.',
  },
  binding: 'touch',
  workspaces: touchWorkspaces,
  settings: { ...touchSettings, setApplicaionLayout },
});

/**
 * Has the same workspaces and base settings as `touch1`, so the layout and the line of tools make
 * the difference between the two.
 */
const touch2: User = {
  ...namesake('touch2'),
  binding: 'touch',
  workspaces: touchWorkspaces,
  about: {
    role: 'Seller with the touch screens of another firm',
    toTry: "Pick a workspace from the tiles. The widgets' tools stand in a line.",
  },
  settings: {
    ...touchSettings,
    setApplicaionLayout: 'MORVANE',
    setToolsAsLinearFlag: 'Y',
  },
};

/**
 * Unlike the touch users, this one sets no application layout.
 */
const web1: User = {
  ...namesake('web1'),
  about: {
    role: 'Seller on a web page',
    toTry: 'Compare offers in the catalogue, ask a supplier, and list a product.',
  },
  binding: 'web',
  workspaces: [
    'CATALOGUE_WS',
    'SUPPLIERS_WS',
    'SOLD_ORDERS_WS',
    'LISTS_WS',
    'REPORTS_WS',
    'FORMS_WS',
    'MARKET_FORMS_WS',
  ],
  settings: touchSettings,
};

/**
 * The contrast to the first firm: no orders, and a registration that is 40 percent complete. The
 * globals name only what differs, since the defaults stay in place under them.
 */
const seller2 = user({
  name: 'seller2',
  fullName: 'Vikram Shah',
  userType: 'seller',
  about: { role: 'Seller in trouble', toTry: 'Acknowledge two show-cause notices.' },
  workspaces: sellerWorkspaces,
  userDetails: {
    ...sellerInGoodStanding,
    primaryOrgId: 'ORG-2',
    primaryOrgName: 'Quick Supplies',
    primaryMobile: '9000000002',
    hasOrders: 'false',
    regPercentageCompleted: '40',
    companyAddress: [
      { address: '40 Market Yard, Surat', state: 'Gujarat', gstin: '24BBBBB0000B1Z5' },
    ],
    companyBankDetails: [{ bankName: 'Example Bank', primaryAccount: true }],
  },
  appDetails: {
    globals: { SCN_ACKNOWLEDGE: 'Y', IMSEPERATION: 'Y' },
    vendorAssessmentCompleted: 'false',
    sellerHomeData: '40',
    sellerRatingData: { records: [] },
  },
});

/**
 * The buyer and the consignee share this, so they belong to one organisation.
 */
const publicWorks = { primaryOrgId: 'DEPT-1', primaryOrgName: 'Public Works' };

const buyer1 = user({
  name: 'buyer1',
  fullName: 'Rohan Mehta',
  userType: 'buyer',
  about: { role: 'Buyer', toTry: "Follow the department's orders and incidents." },
  workspaces: [...commonWorkspaces, ...offerWorkspaces],
  userDetails: { ...publicWorks, departmentName: 'Public Works' },
});

/**
 * The name 'consignee1' is for signing on, while the app sees the userId 'U1', which overrides the
 * one derived from the name.
 */
const consignee1 = user({
  name: 'consignee1',
  fullName: 'Kiran Patil',
  userType: 'buyer',
  about: { role: 'Consignee', toTry: 'Review the services that Store One receives.' },
  workspaces: [
    ...commonWorkspaces,
    'SERVICE_REVIEWS_WS',
    'CONSIGNEE_LOG_DIARY_WS',
    'CONSIGNEE_CONSUMABLE_IDENTITY_WS',
  ],
  userDetails: { ...publicWorks, userId: 'U1', postId: 'C1' },
});

/**
 * The organisation of the users of type 'admin'. The two administrators keep the empty `groupName`
 * from `user`; the help desk and the officers each set their own, which tells them apart within
 * the type.
 */
const marketplace = { primaryOrgId: 'MARKET', primaryOrgName: 'Sample marketplace' };

const admin1 = user({
  name: 'admin1',
  fullName: 'Meera Nair',
  userType: 'admin',
  about: { role: 'Administrator', toTry: 'Settle the incidents between sellers and buyers.' },
  workspaces: [...adminWorkspaces, 'INCIDENT_SAMPLES_WS'],
  userDetails: marketplace,
});

const admin2 = inBrowser(
  user({
    name: 'admin2',
    fullName: 'Sunil Verma',
    userType: 'admin',
    about: { role: 'Administrator in the office', toTry: 'See an incident beside the list.' },
    workspaces: adminWorkspaces,
    userDetails: marketplace,
  }),
);

const helpdesk1 = inBrowser(
  user({
    name: 'helpdesk1',
    fullName: 'Farah Khan',
    userType: 'admin',
    about: { role: 'Help desk', toTry: 'Answer an incident.' },
    workspaces: [...commonWorkspaces, 'SELLER_ADMIN_WS'],
    userDetails: { ...marketplace, groupName: 'HELPDESK ADMIN' },
  }),
);

const dceo1 = user({
  name: 'dceo1',
  fullName: 'Dev Kapoor',
  userType: 'admin',
  about: { role: 'Officer who handles incidents', toTry: 'See the incidents in the queue.' },
  workspaces: officerWorkspaces,
  userDetails: { ...marketplace, groupName: 'DCEO' },
});

/**
 * Two groups stand in one text, parted by a comma without a space.
 */
const aceo1 = user({
  name: 'aceo1',
  fullName: 'Anita Bose',
  userType: 'admin',
  about: { role: 'Officer who approves actions', toTry: 'See how the incidents stand.' },
  workspaces: officerWorkspaces,
  userDetails: { ...marketplace, groupName: 'ACEO,INCIDENT ACTION APPROVER' },
});

/** All users who can sign on. The sign-on page proposes the first one. */
export const users: [User, ...User[]] = [
  seller1,
  rtl1,
  office1,
  desk1,
  touch1(),
  touch2,
  web1,
  seller2,
  buyer1,
  consignee1,
  admin1,
  admin2,
  helpdesk1,
  dceo1,
  aceo1,
];
