/** Describes where entries would go: above or below an entry of a list, whose places count from 0. */
export interface EntryPlace {
  entry: number;
  isBelow: boolean;
}

const gapOf = ({ entry, isBelow }: EntryPlace): number => entry + Number(isBelow);

/** One entry alone can't be dropped beside itself, since nothing would change. */
export const movesAny = (place: EntryPlace, dragged: number[]): boolean =>
  dragged.length !== 1 || ![dragged[0], (dragged[0] as number) + 1].includes(gapOf(place));

/** Returns where the dragged entries go in once they have been taken out of the same list. */
export const insertPosition = (place: EntryPlace, dragged: number[]): number =>
  gapOf(place) - dragged.filter((position) => position < gapOf(place)).length;

/** Returns the class that tells what lies around the place. */
export function dropStatus({ entry, isBelow }: EntryPlace, count: number): string {
  const isInside = isBelow ? entry + 1 < count : entry > 0;
  if (isInside) return 'x-tree-drop-ok-between';
  return isBelow ? 'x-tree-drop-ok-below' : 'x-tree-drop-ok-above';
}
