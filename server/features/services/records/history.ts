/*
 * Gives a new diary a past by changing its finished months in place: all but the last are approved
 * and paid, and the last is left half done.
 */
import { percentOf, sum } from '../../orders/records/money';
import type { Month, Week } from './cycles';
import type { Diary } from './diary';

const approve = (weeks: Week[]) => {
  for (const week of weeks) week.status = 'CONSIGNEE_APPROVED';
};

function pay(diary: Diary, month: Month): void {
  approve(month.weeks);
  const amount = diary.amountOf(month);
  const total = sum([amount, percentOf(amount, 18)]).value;
  month.invoice = { number: `SV-${month.number}`, total, status: 'InvoicePaid' };
}

/** Fills the months that are over. In the last of them, both parties still have something to do. */
export function addHistory(diary: Diary, monthsOver: Month[]): void {
  const [late] = monthsOver[0]?.weeks[1]?.rows ?? [];
  const paid = monthsOver.slice(0, -1);
  // The deduction must be entered before the months are paid, since it lowers the invoice: a share
  // of 10000 becomes 9500, or 11210 with 18 percent added.
  if (late && paid.length > 0) {
    Object.assign(late.consignee_approved_data, {
      consignee_comments: 'The team came at ten.',
      sla_required: 'true',
      sla_clause: 'LATE',
      sla_instance: 1,
      sla_amount: 500,
    });
  }
  for (const month of paid) pay(diary, month);
  const [first, second, third] = monthsOver.at(-1)?.weeks ?? [];
  if (!first || !second || !third) return;
  approve([first, second]);
  // The fourth week stays OPEN, which leaves the seller one to submit.
  third.status = 'WAITING_FOR_CONSIGNEE_REVIEW';
}
