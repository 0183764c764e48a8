export type Criteria = Record<string, unknown>;

/** Equal criteria have one text, whatever the order of their members. */
export const criteriaText = (criteria: Criteria): string =>
  Object.keys(criteria)
    .sort()
    .reverse()
    .map((name) => `|${name}:${criteria[name]}|`)
    .join('');
