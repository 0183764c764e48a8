/*
 * Holds the showcase's sample data and the overview panel that shows it in tables. Contracts and
 * buyers also feed the other showcase modules. Widgets move between the dock and the panel:
 * fillDock offers the closed ones as icons, addWidget opens one in the panel, and its close tool
 * sends the icon back to the dock.
 */
import type { Container } from '#desktop/toolkit/base/container';
import { Panel } from '#desktop/toolkit/panel/panel';
import { VCDM } from '#workspace/dock/dockModel';

/** The contracts that a seller's office works with. */
export const contracts = [
  ['4711', 'Laptops for district schools', 'Asha Traders', '8,40,000.00', 'Accepted'],
  ['4715', 'Hospital beds with side rails', 'Civil Hospital, Nashik', '12,75,500.00', 'Shipped'],
  ['4720', 'Office chairs', 'Directorate of Accounts', '96,000.00', 'New'],
  ['4726', 'Printer toner, black', 'Regional Transport Office', '18,450.00', 'Invoiced'],
  ['4731', 'LED street lamps, 90 watt', 'Municipal Council, Satara', '4,12,000.00', 'New'],
];

export const buyers = [
  ['ASHA', 'Asha Traders'],
  ['NASHIK', 'Civil Hospital, Nashik'],
  ['ACCOUNTS', 'Directorate of Accounts'],
  ['RTO', 'Regional Transport Office'],
  ['SATARA', 'Municipal Council, Satara'],
];

/**
 * Each inner array becomes a row and each text a cell, so [['4711', 'Open']] gives one row of two
 * cells. The cells are taken as markup.
 */
const factsOf = (facts: string[][]): string =>
  `<table class="showcase-facts">${facts
    .map((row) => `<tr>${row.map((cell) => `<td>${cell}</td>`).join('')}</tr>`)
    .join('')}</table>`;

const refresh = { id: 'refresh', qtip: 'Load again' };
const print = { id: 'print', qtip: 'Print' };

/**
 * The keys are the widget ids. They identify the dock icons and, with a suffix, the opened
 * widgets: INVOICES becomes INVOICES_PORTLET.
 */
const closedWidgets: Record<string, { label: string; facts: string[][] }> = {
  INVOICES: { label: 'Invoices', facts: [['4726', '₹ 18,450.00', 'Sent']] },
  INCIDENTS: { label: 'Incidents', facts: [['4715', 'Two beds were damaged', 'Open']] },
  GUARANTEES: { label: 'Guarantees', facts: [['4711', 'Valid until 30 June', '₹ 84,000.00']] },
};

/**
 * The width is a share of the whole; the overview uses 0.65 and 0.35, which add up to 1.
 */
const column = (columnWidth: number, ...items: object[]) => ({
  xtype: 'container',
  cls: 'showcase-column',
  columnWidth,
  defaults: { border: true },
  items,
});

/** Two columns with the office's overview for the morning. Widgets from the dock can be added. */
export class Overview extends Panel {
  /**
   * The contents are built on each call, so every overview has item objects of its own. Only the
   * refresh and print tools are shared.
   */
  protected override derive(): object {
    const contractList = {
      title: 'Contracts in hand',
      tools: [refresh, print],
      html: factsOf(contracts),
    };
    const payments = {
      title: 'Payments due',
      collapsible: true,
      tools: [refresh],
      html: factsOf([
        ['28 February', '₹ 12,75,500.00'],
        ['3 March', '₹ 18,450.00'],
        ['17 March', '₹ 96,000.00'],
      ]),
    };
    return {
      title: 'Overview',
      layout: 'column',
      autoScroll: 'y',
      items: [column(0.65, contractList), column(0.35, payments)],
    };
  }

  addWidget(id: string): void {
    // An id that is not in closedWidgets gives a widget with an empty table and no title, not an
    // error.
    const { label, facts = [] } = closedWidgets[id] ?? {};
    const close = { id: 'close', qtip: 'Close', handler: () => this.closeWidget(id) };
    const html = factsOf(facts);
    // New widgets go below the contracts, in the first and wider column.
    const [first] = this.items as Container[];
    first?.add({ itemId: `${id}_PORTLET`, title: label, tools: [close], html });
    this.doLayout();
  }

  private closeWidget(id: string): void {
    // The itemId has to match the one given in addWidget. If the widget is already gone, this step
    // is skipped and the icon still returns to the dock.
    this.find('itemId', `${id}_PORTLET`)[0]?.destroy();
    VCDM.addIconToAppDockModel({ id, label: closedWidgets[id]?.label ?? id });
  }
}

export function fillDock(): void {
  const widgets = Object.entries(closedWidgets).map(([id, { label }]) => ({ id, label }));
  // The home icon comes first and needs neither id nor label here; the widgets follow in the order
  // of closedWidgets.
  VCDM.populateAppDockModel([{ isHomeIcon: 'Y' }, ...widgets]);
}
