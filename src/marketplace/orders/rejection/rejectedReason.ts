/** Lets the seller write a reason of their own. */
export const otherReason = 'Others';

const shortest = 5;

/** Returns the reason for a decline, or undefined when it is too short to tell the buyer anything. */
export function rejectedReason(chosen: string, typed: string): string | undefined {
  const reason = chosen === otherReason ? typed.trim() : chosen;
  return reason.length >= shortest ? reason : undefined;
}
