import { addDays, addMonths } from '../../orders/records/days';
import { CONTRACT_MONTHS } from '../../orders/records/serviceStart';
import { type LogRow, logRow } from './logRow';
import { type Service, slotsOf } from './service';

export type Side = 'seller' | 'consignee';

/** A period with its first and last day, as `2026-03-10`. */
interface Period {
  id: string;
  start: string;
  end: string;
}

/** A week, on whose log the parties agree. The app calls it an aggregate cycle. */
export interface Week extends Period {
  status: 'OPEN' | 'WAITING_FOR_CONSIGNEE_REVIEW' | 'CONSIGNEE_APPROVED';
  rows: LogRow[];
}

export interface BookedInvoice {
  number: string;
  total: string;
  status: 'InvoiceGenerated' | 'CracGenerated' | 'InvoicePaid';
}

/** A month, for which the seller sends an invoice. The app calls it a billing cycle. */
export interface Month extends Period {
  number: number;
  weeks: Week[];
  invoice?: BookedInvoice;
}

/** The first day of each week in a month. The last week has all remaining days. */
const WEEK_STARTS = [0, 7, 14, 21];

function weekRows(service: Service, { id, start, end }: Period): LogRow[] {
  const slots = slotsOf(service);
  const rows: LogRow[] = [];
  for (let day = start; day <= end; day = addDays(day, 1)) {
    for (const slot of slots.length > 0 ? slots : ['']) {
      const number = String(rows.length + 1).padStart(3, '0');
      rows.push(logRow(`${id}${number}`, service.item.title, day, slot));
    }
  }
  return rows;
}

/**
 * Returns all months of a contract that begins on that day. The id of a month is the service's key with one more
 * digit, that of a week has one more, and that of a row three more. The tenth month has the digit 0.
 */
export const monthsFrom = (service: Service, firstDay: string): Month[] =>
  Array.from({ length: CONTRACT_MONTHS }, (_, index) => {
    const id = `${service.key}${(index + 1) % 10}`;
    const start = addMonths(firstDay, index);
    const end = addDays(addMonths(firstDay, index + 1), -1);
    const weeks = WEEK_STARTS.map((days, position): Week => {
      const isLast = position === WEEK_STARTS.length - 1;
      const period = {
        id: `${id}${position + 1}`,
        start: addDays(start, days),
        end: isLast ? end : addDays(start, days + 6),
      };
      return { ...period, status: 'OPEN', rows: weekRows(service, period) };
    });
    return { id, number: index + 1, start, end, weeks };
  });

/** The seller can submit a week when its last day is over. Before that, neither side can act. */
export function statusFor(side: Side, { status, end }: Week, today: string): string {
  const isDraft = status === 'OPEN' && (side === 'consignee' || today <= end);
  return isDraft ? 'DRAFT' : status;
}

export const isTurnOf = (side: Side, week: Week, today: string): boolean =>
  statusFor(side, week, today) === (side === 'seller' ? 'OPEN' : 'WAITING_FOR_CONSIGNEE_REVIEW');

const captions = {
  Current: 'Logs are open',
  WaitingToGenerateInvoice: 'Ready to invoice',
  InvoiceGenerated: 'Invoice sent',
  CracGenerated: 'Invoice accepted',
  InvoicePaid: 'Invoice paid',
};

export function billingState({ weeks, invoice }: Month) {
  const isApproved = weeks.every(({ status }) => status === 'CONSIGNEE_APPROVED');
  const status = invoice?.status ?? (isApproved ? 'WaitingToGenerateInvoice' : 'Current');
  return { status, caption: captions[status] };
}
