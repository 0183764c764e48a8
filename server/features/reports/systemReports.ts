/*
 * Turns orders into the rows of two reports, one with a row for each order and one with a row for
 * each shipment. A report pairs its columns with a `rowsOf` that makes rows under the same ids. A
 * new column therefore needs both an entry in the list and a value in the row.
 */
import { displayTime } from '../../core/indiaTime';
import type { Order } from '../orders/records/order';

export interface Column {
  ID: string;
  NAME: string;
  /**
   * Cells are texts whatever the type, so code that compares floats or dates has to convert them
   * first.
   */
  DATA_TYPE: 'string' | 'float' | 'date';
}

/** Texts by column id. Dates have the form "DD/MM/YYYY". */
export type Row = Record<string, string>;

/** A report from which definitions are made. */
export interface SystemReport {
  id: string;
  name: string;
  columns: Column[];
  rowsOf(orders: Order[]): Row[];
}

const columns = (...list: [id: string, name: string, type: Column['DATA_TYPE']][]): Column[] =>
  list.map(([ID, NAME, DATA_TYPE]) => ({ ID, NAME, DATA_TYPE }));

/**
 * Keeps the first ten characters, so `10/03/2026 12:00:00` becomes `10/03/2026`. A missing time
 * gives an empty cell instead of an invalid date.
 */
const dayOf = (time?: string) => (time ? displayTime(new Date(time)).slice(0, 10) : '');

export const ordersReport: SystemReport = {
  id: 'SYS_ORDERS',
  name: 'Orders',
  columns: columns(
    ['CONTRACT', 'Contract', 'string'],
    ['CITY', 'City', 'string'],
    ['STAGE', 'Stage', 'string'],
    ['VALUE', 'Value', 'float'],
    ['ORDERED_ON', 'Ordered on', 'date'],
  ),
  // The city is the buyer's here, whereas the shipments report takes that of the consignee's
  // shipping address.
  rowsOf: (orders) =>
    orders.map((order) => ({
      CONTRACT: order.contract_number,
      CITY: order.buyer.city,
      STAGE: order.stageCaption,
      VALUE: order.total.value,
      ORDERED_ON: dayOf(order.confirmed_at),
    })),
};

/** Leaves out the parent shipment, which is only the consignee's whole quantity. */
const shipmentRows = ({ contract_number, consignees }: Order): Row[] =>
  consignees.flatMap(({ shipments, shipping_address }) =>
    shipments
      .filter(({ parentShipmentNumber }) => parentShipmentNumber !== -1)
      .map((shipment) => ({
        SHIPMENT: shipment.number,
        CONTRACT: contract_number,
        CITY: shipping_address.city,
        VALUE: shipment.total?.value ?? '',
        SHIPPED_ON: dayOf(shipment.shipped_at),
      })),
  );

export const shipmentsReport: SystemReport = {
  id: 'SYS_SHIPMENTS',
  name: 'Shipments',
  columns: columns(
    ['SHIPMENT', 'Shipment', 'string'],
    ['CONTRACT', 'Contract', 'string'],
    ['CITY', 'City', 'string'],
    ['VALUE', 'Value', 'float'],
    ['SHIPPED_ON', 'Shipped on', 'date'],
  ),
  // An order without shipments adds no row.
  rowsOf: (orders) => orders.flatMap(shipmentRows),
};

/**
 * The tree of reports shows them in this order.
 */
export const systemReports = [ordersReport, shipmentsReport];
