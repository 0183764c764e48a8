/** With "multi", Ctrl and Shift select more than one entry. With "toggle", plain clicks do. */
export type SelectionMode = 'none' | 'single' | 'multi' | 'toggle';

interface Pick<Row> {
  row: Row;
  /** The entries from the one picked last to this one, which Shift selects. */
  span?: Row[];
  /** True if other selected entries stay selected, as with Ctrl. */
  keeps?: boolean;
}

/** Returns what is selected after the user has picked an entry, in the order of selection. */
export function selectionAfter<Row>(
  mode: SelectionMode,
  selected: Row[],
  { row, span, keeps }: Pick<Row>,
): Row[] {
  if (mode === 'none') return selected;
  if (mode === 'single') return [row];
  if (mode === 'multi' && span) return keeps ? [...new Set([...selected, ...span])] : span;
  if (mode === 'multi' && !keeps) return [row];
  return selected.includes(row) ? selected.filter((other) => other !== row) : [...selected, row];
}
