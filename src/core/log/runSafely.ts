import { LOGGER } from './logger';

/**
 * Returns the callback's result, and logs its exceptions, so that other people's code cannot stop its caller. After an
 * exception there is no result.
 */
export function runSafely<Result>(run: () => Result): Result | undefined {
  try {
    return run();
  } catch (error) {
    LOGGER.error(error);
    return undefined;
  }
}
