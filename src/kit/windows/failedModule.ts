import { showErrorWin } from '#core/dialogs/errorWindow';
import { LOGGER } from '#core/log/logger';

/**
 * Tells the user that a tap has failed, because the module for the operation could not be loaded.
 */
export function tellFailedModule(operation: string): void {
  LOGGER.error(`${operation} is missing. Its module was not loaded.`);
  showErrorWin();
}

/** Runs an operation whose code loads only when the user asks for it, or tells the user that it can't be loaded. */
export const whenLoaded = <Code, Result>(
  operation: string,
  loading: Promise<Code>,
  run: (code: Code) => Result,
) => loading.then(run, () => tellFailedModule(operation));
