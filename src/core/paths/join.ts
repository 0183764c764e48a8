export const stripTrailingSlash = (path: string): string => path.replace(/\/+$/, '');

/** Joins the parts of an address with exactly one "/" between them; missing parts are left out. */
export const joinAddress = (...parts: (string | null | undefined)[]): string =>
  parts
    .filter((part): part is string => !!part)
    .reduce((left, right) => {
      return left ? `${stripTrailingSlash(left)}/${right.replace(/^\/+/, '')}` : right;
    }, '');
