const schemes = ['http:', 'https:', 'mailto:'];

/** Returns the address that the user means, or nothing for one to which a text may not lead. */
export function linkAddress(typed: string): string | undefined {
  const text = typed.trim();
  // Behind a slash, the sign names a user of a site.
  const start = /^[^/]+@/.test(text) ? 'mailto:' : 'https://';
  const address = /^[a-z][a-z\d+-]*:/i.test(text) ? text : start + text;
  return URL.canParse(address) && schemes.includes(new URL(address).protocol) ? address : undefined;
}
