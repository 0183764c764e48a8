import { LOGGER } from '#core/log/logger';

/** Warns a developer about a wrong call. */
export const showError = (message = 'Invalid input parameter.'): void => LOGGER.error(message);

/** Tells a developer that a view has nothing on which an operation could act. */
export const showMissing = (viewType: string): void =>
  LOGGER.info(`This API is Not Yet Implemented for this view : ${viewType}`);
