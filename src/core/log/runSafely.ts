import { LOGGER } from './logger';

/** Logs the exceptions of a callback, so that other people's code cannot stop its caller. */
export function runSafely(run: () => void): void {
  try {
    run();
  } catch (error) {
    LOGGER.error(error);
  }
}
