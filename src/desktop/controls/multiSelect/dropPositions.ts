/** Where entries would be inserted: above or below an entry of a list, which is given by its index. */
export interface DropPosition {
  entry: number;
  isBelow: boolean;
}

const gapOf = ({ entry, isBelow }: DropPosition): number => entry + Number(isBelow);

/** Says whether a drop changes the order. It doesn't if a single entry is dropped beside itself. */
export const movesAny = (to: DropPosition, dragged: number[]): boolean =>
  dragged.length !== 1 || ![dragged[0], (dragged[0] as number) + 1].includes(gapOf(to));

/** Returns the index for the dragged entries after they have been removed from the same list. */
export const insertPosition = (to: DropPosition, dragged: number[]): number =>
  gapOf(to) - dragged.filter((position) => position < gapOf(to)).length;

/** Returns the class for the position, which depends on the entries around it. */
export function dropStatus({ entry, isBelow }: DropPosition, count: number): string {
  const isInside = isBelow ? entry + 1 < count : entry > 0;
  if (isInside) return 'x-tree-drop-ok-between';
  return isBelow ? 'x-tree-drop-ok-below' : 'x-tree-drop-ok-above';
}
