import { showErrorWin } from '#core/dialogs/errorWindow';
import { LOGGER } from '#core/log/logger';

/**
 * Tells the user that a tap has failed, because the module for the operation could not be loaded.
 */
export function tellFailedModule(operation: string): void {
  LOGGER.error(`${operation} is missing. Its module was not loaded.`);
  showErrorWin();
}
