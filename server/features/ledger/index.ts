import { serverScript } from '../../builders/scripts';
import type { Widget } from '../../builders/widgets';
import { layout, type Slot, slot, workspace } from '../../builders/workspaces';
import type { Feature } from '../../core/feature';
import { decimalPlaces } from './currencies';
import {
  bundle,
  catalogue,
  invoices,
  latestInvoices,
  ledger,
  openInvoices,
  receipts,
  salesGroups,
} from './lists';
import { payInvoice, remindBuyer } from './payments';
import texts from './texts.json';

const place = (widget: Widget, fields = {}): Slot =>
  slot(widget, { WIDGET_BUNDLE_KEY: bundle, ...fields });

const tab = (name: string, slots: Slot[], fields = {}) => layout(`LEDGER_${name}`, slots, fields);

const tabs = [
  tab('ENTRIES', [place(ledger)]),
  tab('INVOICES', [place(invoices)]),
  tab('PAYMENTS', [place(openInvoices)]),
  tab('GROUPS', [place(salesGroups), place(receipts)]),
  tab('CATALOGUE', [place(catalogue), place(latestInvoices, { BLOCK_POSITION: 'RIGHT' })], {
    LAYOUT_LAYOUT: 'TWO-COLUMN',
    LAYOUT_PROPORTION: '70,30',
  }),
];

const ledgerWorkspace = workspace(
  'LEDGER_WS',
  tabs.map((one, index) => ({ ...one, POSITION: String(index + 1) })),
  { WORKSPACE_LAYOUT: 'TAB' },
);

const lists = [ledger, invoices, openInvoices, salesGroups, receipts, catalogue, latestInvoices];

/** Serves a seller's ledger, which needs the room of a desktop. */
export const ledgerScreens: Feature = {
  workspaces: [ledgerWorkspace],
  widgets: ({ workspaces }) => (workspaces.includes(ledgerWorkspace.WORKSPACE_ID) ? lists : []),
  holders: ({ workspaces }) =>
    workspaces.includes(ledgerWorkspace) ? { GLOBAL_CURRENCY: decimalPlaces } : {},
  texts,
  modules: serverScript('ledger', 'WSPACE_LEDGER_WS'),
  actions: {
    'PAY_INVOICE / LEDGER': payInvoice,
    'REMIND_BUYER / LEDGER': remindBuyer,
  },
};
