/** Says which clause a row applies, if any, and the how manieth use of it this is. */
export interface ClauseUse {
  clause: string;
  instance: number;
}

/**
 * Returns the rows as they are once one of them applies another clause. The uses of each clause stay
 * numbered without a gap, and a new use gets the last number.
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
