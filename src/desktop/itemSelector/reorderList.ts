import type { MultiSelect } from '../multiSelect/multiSelect';
import type { Row } from '../toolkit/data/row';
import type { Reordering } from './reordering';

/** Moves the selected entries of a list within it. */
export function reorderList(
  { store, view }: MultiSelect,
  order: (selected: number[], count: number) => Reordering,
): void {
  const { steps, selected } = order(view.getSelectedIndexes(), store.getCount());
  for (const { from, to } of steps) {
    // An entry that stays must not be missing meanwhile, which would count as a change.
    if (from === to) continue;
    const row = store.getAt(from) as Row;
    store.remove(row);
    store.insert(to, row);
  }
  view.select(selected.map((place) => store.getAt(place) as Row));
}
