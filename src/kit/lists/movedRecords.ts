/** The records that a request asks for. */
export interface RecordRange {
  start: number;
  limit: number;
}

/**
 * Others may remove records while a list grows, and those that follow then move up. Returns the range that the list has
 * to ask for in place of the one that it has asked for, or nothing if its answer lacks no record.
 */
export function rangeFurtherUp(
  asked: RecordRange,
  total: { before: number; now: number },
): RecordRange | undefined {
  const removed = Math.min(total.before - total.now, asked.start);
  if (removed <= 0 || total.now === 0) return undefined;
  return { start: asked.start - removed, limit: asked.limit + removed };
}
