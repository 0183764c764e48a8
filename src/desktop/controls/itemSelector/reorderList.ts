import type { Row } from '../../toolkit/data/row';
import type { MultiSelect } from '../multiSelect/multiSelect';
import type { Reordering } from './reordering';

/** Moves the selected entries of a list within it. */
export function reorderList(
  { store, view }: MultiSelect,
  order: (selected: number[], count: number) => Reordering,
): void {
  const { steps, selected } = order(view.getSelectedIndexes(), store.getCount());
  for (const { from, to } of steps) {
    // Entries that stay aren't removed and inserted again, since that would count as a change.
    if (from === to) continue;
    const row = store.getAt(from) as Row;
    store.remove(row);
    store.insert(to, row);
  }
  view.select(selected.map((index) => store.getAt(index) as Row));
}
