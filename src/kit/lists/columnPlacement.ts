/** Restricts the position of a column among those that group a list. */
export type PlacementRule =
  | { position: 'first' | 'last'; neighbour?: undefined }
  | { position: 'before' | 'after'; neighbour: string };

/** Reads a rule of the metadata: "FIRST", "LAST", or "BEFORE_" or "AFTER_" and a column. */
export function placementRule(text: string | undefined): PlacementRule | undefined {
  const [, word = '', neighbour = ''] = /^(FIRST|LAST|BEFORE_|AFTER_)(.*)$/s.exec(text ?? '') ?? [];
  if (neighbour === '') {
    if (word === 'FIRST') return { position: 'first' };
    return word === 'LAST' ? { position: 'last' } : undefined;
  }
  if (word === 'BEFORE_') return { position: 'before', neighbour };
  return word === 'AFTER_' ? { position: 'after', neighbour } : undefined;
}

/**
 * Returns whether a rule allows the position of a column. It always does for a column that is not
 * chosen.
 */
function isAllowed(columns: string[], column: string, rule: PlacementRule): boolean {
  const position = columns.indexOf(column);
  if (position < 0) return true;
  if (rule.neighbour === undefined) {
    return position === (rule.position === 'first' ? 0 : columns.length - 1);
  }
  const other = columns.indexOf(rule.neighbour);
  return other < 0 || (rule.position === 'before' ? position <= other : position >= other);
}

export interface Misplacement {
  column: string;
  rule: PlacementRule;
}

/** Returns the first column whose position breaks its rule, with that rule. */
export function misplacedColumn(
  columns: string[],
  rules: Record<string, string>,
): Misplacement | undefined {
  for (const [column, text] of Object.entries(rules)) {
    const rule = placementRule(text);
    if (rule && !isAllowed(columns, column, rule)) return { column, rule };
  }
  return undefined;
}
