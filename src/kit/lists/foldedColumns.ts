/** A hidden column is not in the table on any screen. */
interface FoldedColumn {
  isHidden?: boolean;
}

const usuallyKept = 2;

/**
 * Returns a class for each column. The first ones are visible on every screen, the next one is
 * hidden on a phone, and all later ones on a tablet too.
 */
export function foldingClasses(columns: FoldedColumn[], kept = usuallyKept): string[] {
  const shown = columns.filter(({ isHidden }) => !isHidden);
  return columns.map((column) => {
    if (column.isHidden) return 'hidden';
    const index = shown.indexOf(column);
    if (index < Math.max(kept, 1)) return '';
    return index === kept ? 'hidden-xs' : 'hidden-xs hidden-sm';
  });
}

/** Rows can be opened on the screens where some column is hidden. */
export function toggleClass(foldingClasses: string[]): string {
  if (foldingClasses.includes('hidden')) return '';
  if (foldingClasses.includes('hidden-xs hidden-sm')) return 'visible-xs visible-sm';
  return foldingClasses.includes('hidden-xs') ? 'visible-xs' : 'hidden';
}
