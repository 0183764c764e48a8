import type { Accused, BuyerSanction, Incident, Severity } from '../incident';

export interface Reason {
  id: string;
  text: string;
  severity: Severity;
}

const reason = (id: string, text: string, severity: Severity = 'MILD'): Reason => ({
  id,
  text,
  severity,
});

const acceptanceOverdue = reason('ACCEPTANCE_OVERDUE', 'Acceptance is overdue');

/** The reasons for reporting a buyer, a seller or an offer. */
export const REASONS: Record<Accused | 'OFFER', Reason[]> = {
  BUYER: [reason('PAYMENT_OVERDUE', 'Payment is overdue', 'SERIOUS'), acceptanceOverdue],
  SELLER: [
    reason('LATE_DELIVERY', 'Late delivery', 'SERIOUS'),
    reason('NOT_AS_ORDERED', 'Not as ordered', 'SEVERE'),
    reason('POOR_PACKING', 'Poor packing'),
  ],
  // By these ids the app decides which further data a report needs.
  OFFER: [
    reason('1987', 'Wrong details'),
    reason('1988', 'Seller not authorised'),
    reason('1993', 'Several faults'),
    reason('2038', 'Price too high'),
    reason('1986', 'Other'),
  ],
};

/** Finds a reason by its id or its text. */
export const findReason = (subject: keyof typeof REASONS, value: unknown): Reason | undefined =>
  REASONS[subject].find(({ id, text }) => id === String(value) || text === value);

/** The buyers' watch list distinguishes late payments from late acceptances. */
export const delayFor = (reasonText: string): BuyerSanction =>
  reasonText === acceptanceOverdue.text ? 'Delayed_CRAC' : 'Delayed_buyer';

/** Returns the text of the reason why the accused is on a watch list. */
export const watchReason = (incident: Incident): string =>
  findReason(incident.RAISED_AGAINST_ROLE, incident.ACTION_REASON)?.text ??
  incident.ACTION_OTHER_REASON ??
  '';
