import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { isArray } from '#core/values/kinds';

declare global {
  interface VqUtil {
    percentageToCell: typeof percentageToCell;
  }
}

/** For a share like 41.8 of 100, a rounding error must not cost a whole cell. */
const roundingError = 1e-9;

/**
 * Distributes the grid's twelve cells among the columns by their percentages. Each column gets at
 * least one.
 */
export function percentageToCell(percentages: (number | string)[]): number[] | undefined {
  if (!isArray(percentages)) {
    LOGGER.error(
      'vq.util.percentageToCell()=> Arguments Should be an array of proportion in percentage (%) but found as',
      typeof percentages,
      percentages,
    );
    return undefined;
  }
  let cells = 12;
  let rest = 100;
  return percentages.map(Number).map((percentage) => {
    const share = rest > roundingError ? (cells * percentage) / rest : 0;
    const taken = Math.max(Math.ceil(share - roundingError), 1);
    cells -= taken;
    rest -= percentage;
    return taken;
  });
}

vq.util.percentageToCell = percentageToCell;
