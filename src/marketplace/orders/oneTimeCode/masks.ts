/** Shows the last four digits of a mobile number. */
export const maskMobile = (number: unknown): string => `XXXXXX${String(number ?? '').slice(6, 10)}`;

/** Hides the lower-case letters before the "@", except for the first one and the last two. */
export function maskEmail(address: unknown): string {
  const [name = '', domain] = String(address ?? '').split('@');
  const hidden = name.slice(1, -2).replace(/[a-z]/g, 'X');
  const masked = name.length > 3 ? name.charAt(0) + hidden + name.slice(-2) : name;
  return domain === undefined ? masked : `${masked}@${domain}`;
}
