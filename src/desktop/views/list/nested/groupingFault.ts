import { frameworkText } from '#core/texts/frameworkText';
import { misplacedColumn } from '#kit/lists/columnPlacement';

/** Returns a message that says why the records can't be grouped by these columns, the outermost first. */
export function groupingFault(
  columns: string[],
  rules: Record<string, string> = {},
  titleOf = (id: string) => id,
): string | undefined {
  if (new Set(columns).size < columns.length) {
    return frameworkText('WAR_CANT_SAME', 'Each column can group the records once.');
  }
  const misplaced = misplacedColumn(columns, rules);
  if (!misplaced) return undefined;
  const { column, rule } = misplaced;
  const position = frameworkText(`WAR_SHLD_${rule.position.toUpperCase()}`);
  const neighbour = rule.neighbour && titleOf(rule.neighbour);
  return [frameworkText('WAR_COLMN'), titleOf(column), position, neighbour]
    .filter(Boolean)
    .join(' ');
}
