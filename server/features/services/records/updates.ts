import { RequestFault } from '../../../core/transport/requestFault';
import { dayText } from '../../orders/invoices/paper';
import type { Side } from './cycles';
import { type Columns, type LogRow, NO_CLAUSE } from './logRow';

/** The clauses of the service agreement that allow the consignee to deduct an amount. */
export const CLAUSES = [
  { id: 'LATE', name: 'Late start' },
  { id: 'SHORT', name: 'Short staffed' },
];

/** A save's changes in one row. The service's own columns are in a nested record. */
type LogUpdate = Record<string, unknown>;

const textOf = (value: unknown) => String(value ?? '');

/** A cleared cell stays empty. */
function readNumber(value: unknown): number | '' {
  const text = textOf(value).trim();
  const number = Number(text);
  if (!Number.isFinite(number) || number < 0) throw new RequestFault(`"${text}" is no amount.`);
  return text && number;
}

const flagOf = (value: unknown) => (textOf(value) === 'true' ? 'true' : 'false');

/** Reads a measure of a day, which has only 24 hours. */
function readMeasure(columnId: string, value: unknown, { start_date }: LogRow): number | '' {
  const number = readNumber(value);
  if (columnId === '$hours' && Number(number) > 24) {
    throw new RequestFault(`${dayText(start_date)} has only 24 hours, not ${number}.`);
  }
  return number;
}

/** Reads the service's own columns. New ones can't be added to a row. */
function readFigures(row: LogRow, entered: unknown): Columns {
  const values = new Map(Object.entries(Object(entered)));
  const own = Object.keys(row.seller_entered_data).filter(
    (id) => id.startsWith('$') && values.has(id),
  );
  return Object.fromEntries(
    own.map((id) => {
      const value = values.get(id);
      return [id, id.endsWith('_time') ? textOf(value) : readMeasure(id, value, row)];
    }),
  );
}

function readClause(update: LogUpdate): Columns {
  if (flagOf(update.sla_required) === 'false') return NO_CLAUSE;
  const sla_clause = textOf(update.sla_clause_id) || '-1';
  if (sla_clause !== '-1' && !CLAUSES.some(({ id }) => id === sla_clause)) {
    throw new RequestFault(`There is no clause "${sla_clause}".`);
  }
  return {
    sla_required: 'true',
    sla_clause,
    sla_instance: readNumber(update.sla_instance),
    sla_amount: readNumber(update.sla_amount),
  };
}

/** Returns the columns of the update that the side may change. */
export const readUpdate = (side: Side, row: LogRow, update: LogUpdate): Columns =>
  side === 'seller'
    ? {
        ...readFigures(row, update.seller_entered_data),
        isActive: flagOf(update.is_delivered),
        seller_comments: textOf(update.seller_comments),
      }
    : {
        ...readFigures(row, update.consignee_approved_data),
        isActive: flagOf(update.is_delivered),
        consignee_comments: textOf(update.consignee_comments),
        crac_deduction_amount: readNumber(update.crac_deduction_amount),
        ...readClause(update),
      };
