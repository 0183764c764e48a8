/*
 * Puts the ledger's screens and actions together as one feature. Lists are arranged into tabs, the
 * tabs become a workspace, and accounts with this workspace get its widgets and the decimal places
 * of the currencies. The two payment actions are registered beside them and check access on their
 * own.
 */
import { serverScript } from '../../builders/scripts';
import type { Widget } from '../../builders/widgets';
import { layout, type Slot, slot, workspace } from '../../builders/workspaces';
import type { Feature } from '../../core/feature';
import { decimalPlaces } from './currencies';
import {
  catalogue,
  invoiceActions,
  invoices,
  latestInvoices,
  ledger,
  openInvoices,
  receipts,
  salesGroups,
} from './lists';
import { payInvoice, remindBuyer } from './payments';
import texts from './texts.json';

const tab = (name: string, widgets: (Widget | Slot)[], fields = {}) =>
  layout(`LEDGER_${name}`, widgets, fields);

const twoColumns = { LAYOUT_LAYOUT: 'TWO-COLUMN', LAYOUT_PROPORTION: '70,30' };
const beside = { BLOCK_POSITION: 'RIGHT' };

/**
 * The order here is the order of the tabs, since the position comes from the index: ENTRIES gets
 * '1' and CATALOGUE '5'.
 */
const tabs = [
  tab('ENTRIES', [ledger]),
  tab('INVOICES', [invoices]),
  tab('PAYMENTS', [openInvoices, slot(invoiceActions, { ...beside, APPS_IN_A_ROW: '2' })], {
    ...twoColumns,
    CONTEXT_APP_WIDGET: invoiceActions.id,
  }),
  tab('GROUPS', [salesGroups, receipts]),
  tab('CATALOGUE', [catalogue, slot(latestInvoices, beside)], twoColumns),
];

const ledgerWorkspace = workspace(
  'LEDGER_WS',
  tabs.map((one, index) => ({ ...one, POSITION: String(index + 1) })),
  { WORKSPACE_LAYOUT: 'TAB' },
);

/**
 * A widget that is added to a tab belongs here too, since accounts get their widgets from this
 * array.
 */
const widgets = [
  ...[ledger, invoices, openInvoices, invoiceActions],
  ...[salesGroups, receipts, catalogue, latestInvoices],
];

/** Serves a seller's ledger, which only fits on a desktop. */
export const ledgerScreens: Feature = {
  workspaces: [ledgerWorkspace],
  widgets: ({ workspaces }) => (workspaces.includes(ledgerWorkspace.WORKSPACE_ID) ? widgets : []),
  // Whole workspaces are compared here by identity, not ids as above, so a copy wouldn't match.
  holders: ({ workspaces }) =>
    workspaces.includes(ledgerWorkspace) ? { GLOBAL_CURRENCY: decimalPlaces } : {},
  texts,
  modules: serverScript('ledger', 'WSPACE_LEDGER_WS'),
  dependencies: { WSPACE_LEDGER_WS: ['DESK_SCREENS', 'MESSAGES'] },
  actions: {
    'PAY_INVOICE / LEDGER': payInvoice,
    'REMIND_BUYER / LEDGER': remindBuyer,
  },
};
