import { LOGGER } from './logger';

declare global {
  var error_handler: typeof ErrorHandler;
}

/** Server scripts pass this object to code that reports its errors to one. */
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
