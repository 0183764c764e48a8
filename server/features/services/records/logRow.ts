import { midnight } from '../../../core/indiaTime';
import { dayText } from '../../orders/invoices/paper';
import { rupees } from '../../orders/records/money';

/** The values of a row by column id. The ids of the service's own measures begin with "$". */
export type Columns = Record<string, string | number>;

/** The log of one day of a service, or of one of its units. The app gets it as it is. */
export interface LogRow {
  service_log_id: string;
  start_date: string;
  end_date: string;
  /** Empty for a service without units. */
  slot_id: string;
  seller_entered_data: Columns;
  /** The app shows these columns in this order. */
  consignee_approved_data: Columns;
}

/** The values of a row to which no clause of the service agreement applies. */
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

/** Makes a row in which everything was delivered. The parties may change it later. */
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

const measures = { $hours: 'hours', $plates: 'plates', $distance: 'distance' };

/** Returns the name of what the seller has not entered for a day with a delivery. */
export function missingMeasure({ seller_entered_data: entered }: LogRow): string | undefined {
  if (entered.isActive !== 'true') return undefined;
  return Object.entries(measures).find(([id]) => id in entered && !Number(entered[id]))?.[1];
}

/** Returns the sum of an amount over the rows, as the consignee has saved it. */
export const totalOf = (rows: LogRow[], column: 'sla_amount' | 'crac_deduction_amount') =>
  rupees(rows.reduce((sum, row) => sum + Number(row.consignee_approved_data[column]), 0));
