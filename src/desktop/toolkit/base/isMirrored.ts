/** Says whether an element reads from right to left. */
export const isMirrored = (element: Element): boolean =>
  getComputedStyle(element).direction === 'rtl';
