/**
 * Nobody reads a question in less, in milliseconds. An answer before that was a press for what was there until then.
 */
export const shortestReading = 500;
