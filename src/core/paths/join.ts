export const stripTrailingSlash = (path: string): string => path.replace(/\/+$/, '');

/** Joins the parts of an address with exactly one "/" between them. Missing parts are left out. */
export function joinAddress(...parts: (string | null | undefined)[]): string {
  let address = '';
  for (const part of parts) {
    if (!part) continue;
    address = address ? `${stripTrailingSlash(address)}/${part.replace(/^\/+/, '')}` : part;
  }
  return address;
}
