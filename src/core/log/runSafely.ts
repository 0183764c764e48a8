import { LOGGER } from './logger';

/** A function of somebody else that fails must not keep its caller from going on. */
export function runSafely(run: () => void): void {
  try {
    run();
  } catch (error) {
    LOGGER.error(error);
  }
}
