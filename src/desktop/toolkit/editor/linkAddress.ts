const schemes = ['http:', 'https:', 'mailto:'];

/** Returns the address that the user means, or nothing if a text may not link to it. */
export function linkAddress(typed: string): string | undefined {
  const text = typed.trim();
  // After a slash, an @ names a user of a site and no mail address.
  const start = /^[^/]+@/.test(text) ? 'mailto:' : 'https://';
  const address = /^[a-z][a-z\d+-]*:/i.test(text) ? text : start + text;
  return URL.canParse(address) && schemes.includes(new URL(address).protocol) ? address : undefined;
}
