import { LOGGER } from './logger';

declare global {
  var error_handler: typeof ErrorHandler;
}

/** What server scripts hand to others that report failures by an object. */
export class ErrorHandler {
  readonly params: unknown;

  constructor(params?: unknown) {
    this.params = params;
  }

  handle_error(data: unknown): void {
    LOGGER.error('This is a error message :::: ', data);
  }
}

globalThis.error_handler = ErrorHandler;
