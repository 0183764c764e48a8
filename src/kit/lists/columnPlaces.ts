/** Says where a column may stand among those that group a list. */
export type PlacementRule =
  | { place: 'first' | 'last'; neighbour?: undefined }
  | { place: 'before' | 'after'; neighbour: string };

/** Reads a rule of the metadata: "FIRST", "LAST", or "BEFORE_" or "AFTER_" and a column. */
export function placementRule(text: string | undefined): PlacementRule | undefined {
  const [, word = '', neighbour = ''] = /^(FIRST|LAST|BEFORE_|AFTER_)(.*)$/s.exec(text ?? '') ?? [];
  if (neighbour === '') {
    if (word === 'FIRST') return { place: 'first' };
    return word === 'LAST' ? { place: 'last' } : undefined;
  }
  if (word === 'BEFORE_') return { place: 'before', neighbour };
  return word === 'AFTER_' ? { place: 'after', neighbour } : undefined;
}

/** Returns whether a column stands where its rule allows. A column that isn't chosen always does. */
function isInPlace(columns: string[], column: string, rule: PlacementRule): boolean {
  const position = columns.indexOf(column);
  if (position < 0) return true;
  if (rule.neighbour === undefined) {
    return position === (rule.place === 'first' ? 0 : columns.length - 1);
  }
  const other = columns.indexOf(rule.neighbour);
  return other < 0 || (rule.place === 'before' ? position <= other : position >= other);
}

export interface Misplacement {
  column: string;
  rule: PlacementRule;
}

/** Returns the first column that may not stand where it does, with its rule. */
export function misplacedColumn(
  columns: string[],
  rules: Record<string, string>,
): Misplacement | undefined {
  for (const [column, text] of Object.entries(rules)) {
    const rule = placementRule(text);
    if (rule && !isInPlace(columns, column, rule)) return { column, rule };
  }
  return undefined;
}
