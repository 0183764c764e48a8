import { placementRule } from '#kit/lists/columnPlacement';

/** Returns the rule of the metadata for the position of a column among those that group the records. */
type PlacementOf = (column: string) => string;

/** The answer to a move. A column that has to be the first or last may also return to its end of the list. */
export type MoveAnswer = 'allowed' | 'refused' | 'toTop' | 'toBottom';

const ruleOf = (column: string | undefined, placementOf: PlacementOf) =>
  column === undefined ? undefined : placementRule(placementOf(column));

const mustFollow = (column: string, neighbour: string, placementOf: PlacementOf): boolean => {
  const rule = ruleOf(column, placementOf);
  return rule?.position === 'after' && rule.neighbour === neighbour;
};

const mustPrecede = (column: string, neighbour: string, placementOf: PlacementOf): boolean => {
  const rule = ruleOf(column, placementOf);
  return rule?.position === 'before' && rule.neighbour === neighbour;
};

/** Says whether the user can move a column one step up among those that group the records. */
export function moveUp(columns: string[], column: string, placementOf: PlacementOf): MoveAnswer {
  const above = columns[columns.indexOf(column) - 1];
  if (above === undefined || ruleOf(above, placementOf)?.position === 'first') return 'refused';
  if (ruleOf(column, placementOf)?.position === 'last') return 'toBottom';
  return mustFollow(column, above, placementOf) ? 'refused' : 'allowed';
}

export function moveDown(columns: string[], column: string, placementOf: PlacementOf): MoveAnswer {
  const below = columns[columns.indexOf(column) + 1];
  if (below === undefined || ruleOf(below, placementOf)?.position === 'last') return 'refused';
  if (ruleOf(column, placementOf)?.position === 'first') return 'toTop';
  return mustPrecede(column, below, placementOf) ? 'refused' : 'allowed';
}

/** Returns the index for a new column. It is never below a column that has to be the last. */
export function indexForNew(columns: string[], column: string, placementOf: PlacementOf): number {
  const rule = ruleOf(column, placementOf);
  if (rule?.position === 'first') return 0;
  if (rule?.position === 'last') return columns.length;
  const last = columns.findIndex((other) => ruleOf(other, placementOf)?.position === 'last');
  const end = last < 0 ? columns.length : last;
  const neighbour = rule?.neighbour === undefined ? -1 : columns.indexOf(rule.neighbour);
  if (neighbour < 0) return end;
  return Math.min(end, rule?.position === 'after' ? neighbour + 1 : neighbour);
}
