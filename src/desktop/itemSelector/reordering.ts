/** An entry leaves one place of a list and then goes in at another. */
export interface Step {
  from: number;
  to: number;
}

/** Describes how selected entries move within a list, and what is selected afterwards. */
export interface Reordering {
  steps: Step[];
  selected: number[];
}

type Reorder = (selected: number[], count: number) => Reordering;

const ascending = (places: number[]): number[] => places.toSorted((one, other) => one - other);

const placesOf = (steps: Step[]): number[] => steps.map(({ to }) => to);

/** The entries keep their order among each other. */
export const toTop: Reorder = (selected) => ({
  steps: ascending(selected)
    .reverse()
    .map((place, moved) => ({ from: place + moved, to: 0 })),
  selected: selected.map((_, place) => place),
});

export const toBottom: Reorder = (selected, count) => ({
  steps: ascending(selected).map((place, moved) => ({ from: place - moved, to: count - 1 })),
  selected: selected.map((_, place) => count - selected.length + place),
});

/** The first entry stays where it is, and is no longer selected. */
export const up: Reorder = (selected) => {
  const steps = ascending(selected)
    .filter((place) => place > 0)
    .map((place) => ({ from: place, to: place - 1 }));
  return { steps, selected: placesOf(steps) };
};

export const down: Reorder = (selected, count) => {
  const steps = ascending(selected)
    .reverse()
    .filter((place) => place < count - 1)
    .map((place) => ({ from: place, to: place + 1 }));
  return { steps, selected: placesOf(steps) };
};
