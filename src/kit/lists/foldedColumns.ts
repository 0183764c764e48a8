/** A column that is hidden has no place in the table on any screen. */
interface FoldedColumn {
  isHidden?: boolean;
}

const usuallyKept = 2;

/**
 * Returns a class for each column. The first ones stay on every screen, the next one gives way on a
 * phone, and all later ones on a tablet too.
 */
export function foldingClasses(columns: FoldedColumn[], kept = usuallyKept): string[] {
  const shown = columns.filter(({ isHidden }) => !isHidden);
  return columns.map((column) => {
    if (column.isHidden) return 'hidden';
    const place = shown.indexOf(column);
    if (place < Math.max(kept, 1)) return '';
    return place === kept ? 'hidden-xs' : 'hidden-xs hidden-sm';
  });
}

/** Rows open on the screens where some column has no place. */
export function toggleClass(foldingClasses: string[]): string {
  if (foldingClasses.includes('hidden')) return '';
  if (foldingClasses.includes('hidden-xs hidden-sm')) return 'visible-xs visible-sm';
  return foldingClasses.includes('hidden-xs') ? 'visible-xs' : 'hidden';
}
