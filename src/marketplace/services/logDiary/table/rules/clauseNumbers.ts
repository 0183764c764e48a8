/** The clause that a row applies, if any, and the number of this use among all uses of the clause. */
export interface ClauseUse {
  clause: string;
  instance: number;
}

/**
 * Returns the rows after one of them has changed its clause. The uses of each clause are numbered without gaps, and
 * the new one comes last.
 */
export function withClause(
  uses: readonly ClauseUse[],
  changed: number,
  clause: string,
): ClauseUse[] {
  const before = uses[changed];
  const isAfter = (use: ClauseUse) =>
    before?.clause && use.clause === before.clause && use.instance > before.instance;
  const others = uses.filter((_, index) => index !== changed);
  const count = others.filter((use) => use.clause === clause).length;
  return uses.map((use, index) => {
    if (index === changed) return { clause, instance: clause ? count + 1 : 0 };
    return isAfter(use) ? { ...use, instance: use.instance - 1 } : use;
  });
}
