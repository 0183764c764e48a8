export type Criteria = Record<string, unknown>;

/** Equal criteria give the same text, whatever the order of their members. */
export function criteriaText(criteria: Criteria): string {
  let text = '';
  for (const name of Object.keys(criteria).sort()) text = `|${name}:${criteria[name]}|${text}`;
  return text;
}
