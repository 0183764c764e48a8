import { showErrorWin } from '#core/dialogs/errorWindow';
import { LOGGER } from '#core/log/logger';

/**
 * Tells the user that an operation has failed, because its module could not be loaded.
 */
export function tellFailedModule(operation: string): void {
  LOGGER.error(`${operation} is missing. Its module was not loaded.`);
  showErrorWin();
}

/** Runs an operation whose code loads only when it is needed, or tells the user that it can't be loaded. */
export const whenLoaded = <Code, Result>(
  operation: string,
  loading: Promise<Code>,
  run: (code: Code) => Result,
) => loading.then(run, () => tellFailedModule(operation));
