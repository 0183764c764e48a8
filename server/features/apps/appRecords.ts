/*
 * Holds the app records for phones, desktops and touch screens, and picks one set by the user's
 * binding. In each set, the containers refer to the records by `APP_ID`. An id therefore needs a
 * record in the same set, or `appContainers` leaves it out.
 */
import type { Context } from '../../core/marketplace';
import type { Binding } from '../../core/startUp/bindings';

interface App {
  APP_ID: string;
  [field: string]: unknown;
}

/** The ids of the apps that all users have in a container, and of the favourites with which users start. */
interface Container {
  /**
   * `deleteApp` only looks at the favourites, so users can't remove these.
   */
  usual: string[];
  /**
   * Each user gets a set made from this list, so their changes don't reach it.
   */
  favourites: string[];
}

interface Apps {
  apps: App[];
  containers: Record<string, Container>;
}

/**
 * `fields` comes last so that it can replace the defaults: `OPEN_LEDGER` has an empty
 * `RENDERER_TYPE` instead of `INLINE`.
 */
const workspaceApp = (APP_ID: string, workspace: string, fields = {}): App => ({
  APP_ID,
  APP_TYPE: 'WORKSPACE',
  APP_DISPLAY_NM_KEY: `LBL_${workspace}`,
  WORKSPACE_ID: workspace,
  RENDERER_TYPE: 'INLINE',
  ...fields,
});

/** The field `WIDGET_ID` names the form of one app, and the request model of the other. */
const bookPickup = {
  APP_TYPE: 'FORM',
  APP_DISPLAY_NM_KEY: 'LBL_PICKUP_FORM',
  WIDGET_ID: 'PICKUP_FORM',
  FORM_CONTAINER_ID: 'PICKUP_CONT',
  RENDERER_TYPE: 'WINDOW',
};
const askForPrice = {
  APP_TYPE: 'MODELER',
  APP_DISPLAY_NM_KEY: 'LBL_NEW_PRICE_REQUEST',
  WIDGET_ID: 'PRICE_CHANGE',
  RENDERER_TYPE: 'WINDOW',
};

const phone: Apps = {
  apps: [
    workspaceApp('A1', 'ORDERS_WS'),
    workspaceApp('A2', 'CLAIMS_WS'),
    workspaceApp('A3', 'REPORTS_WS'),
    { APP_ID: 'A4', ...bookPickup },
    { APP_ID: 'A5', ...askForPrice },
  ],
  containers: {
    APP_EXAMPLE_APP: { usual: ['A1'], favourites: ['A2', 'A4', 'A5'] },
  },
};

/**
 * The key of the label follows from the id, so `SHOW_STORES` needs a text for `LBL_SHOW_STORES`.
 * `fields` can replace the key: on touch screens `BOOK_PICKUP` takes `LBL_PICKUP_FORM` from
 * `bookPickup`, while on the desktop it keeps `LBL_BOOK_PICKUP`.
 */
const shortcut = (APP_ID: string, APP_CSS_CLASS: string, fields: object): App => ({
  APP_ID,
  APP_CSS_CLASS,
  APP_DISPLAY_NM_KEY: `LBL_${APP_ID}`,
  ...fields,
});

/**
 * It names no workspace or layout, so the desktop and the touch screens can share it although
 * their other apps lead to different workspaces.
 */
const showStores = shortcut('SHOW_STORES', 'flaticon-home', {
  APP_TYPE: 'WIDGET',
  RENDERER_TYPE: 'WINDOW',
  WIDGET_ID: 'MAP_EXAMPLE_APP',
});

const atShortcuts = { WORKSPACE_ID: 'APPS_WS', LAYOUT_ID: 'SHORTCUTS' };

/** The desktop has other rules for launching apps than a phone, and handlers of its own. */
const desk: Apps = {
  apps: [
    shortcut('PAY_OLDEST_INVOICE', 'flaticon-checked', {
      APP_TYPE: 'FORM',
      RENDERER_TYPE: 'INLINE',
      WORKSPACE_ID: 'LEDGER_WS',
      LAYOUT_ID: 'LEDGER_PAYMENTS',
      WIDGET_ID: 'OPEN_INVOICES_APP',
      SERVICE_ID: 'PAY',
    }),
    showStores,
    shortcut('SHOW_DELIVERIES', 'flaticon-calendar', {
      ...atShortcuts,
      APP_TYPE: 'WIDGET',
      RENDERER_TYPE: 'INLINE',
      WIDGET_ID: 'CALENDAR_EXAMPLE_APP',
    }),
    shortcut('BOOK_PICKUP', 'flaticon-edit', {
      ...atShortcuts,
      APP_TYPE: 'FORM',
      RENDERER_TYPE: 'WINDOW',
    }),
    workspaceApp('OPEN_LEDGER', 'LEDGER_WS', { APP_CSS_CLASS: 'flaticon-grid', RENDERER_TYPE: '' }),
    workspaceApp('OPEN_REPORTS', 'INF_REPORT', {
      APP_CSS_CLASS: 'flaticon-chart',
      RENDERER_TYPE: '',
    }),
  ],
  containers: {
    DESK_APPS_APP: {
      usual: ['PAY_OLDEST_INVOICE', 'SHOW_STORES', 'SHOW_DELIVERIES'],
      favourites: ['BOOK_PICKUP'],
    },
    APP_EXAMPLE_APP: { usual: ['OPEN_LEDGER'], favourites: ['SHOW_STORES'] },
  },
};

/** These only open workspaces that the users of the touch screens have. */
const touch: Apps = {
  apps: [
    workspaceApp('OPEN_LISTS', 'LISTS_WS', { APP_CSS_CLASS: 'flaticon-grid' }),
    shortcut('SALES_BY_MONTH', 'flaticon-chart', {
      APP_TYPE: 'LAYOUT',
      WORKSPACE_ID: 'REPORTS_WS',
      LAYOUT_ID: 'SALES_BY_MONTH',
    }),
    shortcut('PARCELS_BY_CITY', 'flaticon-detail', {
      APP_TYPE: 'WIDGET',
      RENDERER_TYPE: 'INLINE',
      WORKSPACE_ID: 'LISTS_WS',
      LAYOUT_ID: 'LISTS',
      WIDGET_ID: 'GROUP_LIST_APP',
    }),
    showStores,
    shortcut('BOOK_PICKUP', 'flaticon-edit', bookPickup),
    shortcut('ASK_FOR_PRICE', 'flaticon-update', askForPrice),
  ],
  containers: {
    APP_EXAMPLE_APP: {
      usual: [],
      favourites: ['OPEN_LISTS', 'SALES_BY_MONTH', 'SHOW_STORES', 'BOOK_PICKUP', 'ASK_FOR_PRICE'],
    },
  },
};

const ownApps: Partial<Record<Binding, Apps>> = { desktop: desk, touch };

/**
 * A binding without an entry in `ownApps` gets the phone's apps. These lead to `ORDERS_WS`,
 * `CLAIMS_WS` and `REPORTS_WS`, so its users need those workspaces.
 */
export const appsFor = ({ user }: Context): Apps => ownApps[user.binding] ?? phone;
