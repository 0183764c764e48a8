/** One entry is removed at an index of a list, and then inserted at another. */
export interface EntryMove {
  from: number;
  to: number;
}

/** The steps by which selected entries move within a list, and the indexes that are selected afterwards. */
export interface Reordering {
  steps: EntryMove[];
  selected: number[];
}

type Reorder = (selected: number[], count: number) => Reordering;

const ascending = (indexes: number[]): number[] => indexes.toSorted((one, other) => one - other);

const targetsOf = (steps: EntryMove[]): number[] => steps.map(({ to }) => to);

/** The moved entries keep their order. */
export const toTop: Reorder = (selected) => ({
  steps: ascending(selected)
    .reverse()
    .map((index, moved) => ({ from: index + moved, to: 0 })),
  selected: selected.map((_, index) => index),
});

export const toBottom: Reorder = (selected, count) => ({
  steps: ascending(selected).map((index, moved) => ({ from: index - moved, to: count - 1 })),
  selected: selected.map((_, index) => count - selected.length + index),
});

/** If the first entry of the list is selected, it stays where it is, and is no longer selected. */
export const up: Reorder = (selected) => {
  const steps = ascending(selected)
    .filter((index) => index > 0)
    .map((index) => ({ from: index, to: index - 1 }));
  return { steps, selected: targetsOf(steps) };
};

export const down: Reorder = (selected, count) => {
  const steps = ascending(selected)
    .reverse()
    .filter((index) => index < count - 1)
    .map((index) => ({ from: index, to: index + 1 }));
  return { steps, selected: targetsOf(steps) };
};
