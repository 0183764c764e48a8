/** With this choice the seller types a reason. */
export const otherReason = 'Others';

const shortest = 5;

/** Returns the reason for declining, or undefined if it is too short to help the buyer. */
export function rejectedReason(chosen: string, typed: string): string | undefined {
  const reason = chosen === otherReason ? typed.trim() : chosen;
  return reason.length >= shortest ? reason : undefined;
}
