/** With this choice the seller types a reason. */
export const otherReason = 'Others';

const shortest = 5;

/** Returns the reason for declining, or undefined if it is too short to help the buyer. */
export function rejectedReason(chosen: string, typed: string): string | undefined {
  const reason = chosen === otherReason ? typed.trim() : chosen;
  return reason.length >= shortest ? reason : undefined;
}

export const choiceIn = (screen: JQuery): JQuery =>
  screen.find('[data-item-id="reject_reason_selection"]');

export const ownReasonIn = (screen: JQuery): JQuery =>
  screen.find('[data-item-id="reject_reason_others"]');

/** Returns the reason that the seller has entered in a window, if it is long enough. */
export const reasonIn = (window: JQuery): string | undefined =>
  rejectedReason(String(choiceIn(window).val() ?? ''), String(ownReasonIn(window).val() ?? ''));
