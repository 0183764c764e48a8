import { LOGGER } from '#core/log/logger';

/** Warns a developer about a wrong call. */
export const showError = (message = 'Invalid input parameter.'): void => LOGGER.error(message);
