import { midnight } from '../../../core/indiaTime';
import { dayText } from '../../orders/invoices/paper';
import { rupees } from '../../orders/records/money';

/** The values of a row by column id. What a service is measured in has an id that begins with "$". */
export type Columns = Record<string, string | number>;

/** Tells of one day of a service, or of one of its units. The app reads it as it is. */
export interface LogRow {
  service_log_id: string;
  start_date: string;
  end_date: string;
  /** A service without units has none. */
  slot_id: string;
  seller_entered_data: Columns;
  /** The app shows these columns, in this order. */
  consignee_approved_data: Columns;
}

/** A row to which no clause of the service agreement applies has these values. */
export const NO_CLAUSE: Columns = {
  sla_required: 'false',
  sla_clause: '-1',
  sla_instance: '',
  sla_amount: '',
};

function usualFigures(title: string, day: string): Columns {
  switch (title) {
    case 'Office cleaning':
      return { $hours: 8, $start_time: `${dayText(day)} 08:00:00` };
    case 'Canteen meals':
      return { $plates: 40 };
    case 'Car with driver':
      return { $distance: 60 };
    default:
      return { $hours: 8 };
  }
}

/** Each row is delivered as usual, until one of the parties says otherwise. */
export function logRow(service_log_id: string, title: string, day: string, slot_id = ''): LogRow {
  const entered = { ...usualFigures(title, day), isActive: 'true', seller_comments: '' };
  return {
    service_log_id,
    start_date: midnight(day),
    end_date: midnight(day),
    slot_id,
    seller_entered_data: entered,
    consignee_approved_data: {
      ...entered,
      consignee_comments: '',
      crac_deduction_amount: '',
      ...NO_CLAUSE,
    },
  };
}

/** Adds an amount up over the rows, as the consignee has saved it. */
export const totalOf = (rows: LogRow[], column: 'sla_amount' | 'crac_deduction_amount') =>
  rupees(rows.reduce((sum, row) => sum + Number(row.consignee_approved_data[column]), 0));
